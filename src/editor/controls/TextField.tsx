import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { keyboard } from '@/platform/keyboard';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';
import book from '~assets/images/book.png';

import { newText } from '../component';
import { useDelayedEdit } from '../workbench/bench';
import { type ControlProps, ControlRow } from './ControlRow';
import { MoreButton } from './MoreButton';

interface Props extends ControlProps<string> {
  /** The maximum length, in characters as the user sees them: an emoji counts as one. */
  maxLength?: number;
  /** Makes the field higher and allows several lines. */
  multiline?: boolean;
  /** Shows a button that opens the sentence library. By default only multiline fields have it. */
  takesSentence?: boolean;
  /** The height of the field, in points. */
  height?: number;
  numeric?: boolean;
  /** Shows a button that clears the field. */
  canClear?: boolean;
  /** Called when the user chooses a sentence from the library. Its text is already in the field then. */
  onSentence?: (sentence: SentenceRecord) => void;
}

/** An edit ends when the user hasn't typed for this time, in milliseconds. */
const PAUSE = 1000;

/**
 * How long the preview waits after a keystroke while the keyboard still converts pinyin to characters, in milliseconds.
 */
const COMPOSING = 50;

/**
 * Edits the text of a component. Each keystroke updates the preview, and a pause in typing ends the edit, which becomes
 * one undo step. If the user has emptied the field, the edit ends only when the user leaves it, because some texts are
 * then replaced by a default text.
 */
export function TextField({
  name,
  subject,
  value = '',
  maxLength,
  multiline,
  takesSentence = multiline,
  height,
  numeric,
  canClear,
  onSentence,
  onChange,
}: Props) {
  /** Whether the component has just been added. Then the field gets the focus. */
  const [isNew] = useState(value === newText);

  // Shows the component's text when it changes, for example because of an undo. While the user is typing, changes are
  // ignored: they are earlier versions of the typed text, which arrive with a delay.
  const [known, setKnown] = useState({ given: value, text: value, isWriting: false });
  if (value !== known.given) setKnown({ ...known, given: value, text: known.isWriting ? known.text : value });
  const { text } = known;

  const show = useDelayedEdit((typed: string) => onChange?.({ [name]: typed }, false), COMPOSING);
  const updateText = useDelayedEdit((reported: string) => {
    // If the user clears a text that must not be empty, the component gets a default text. Setting `given` to an empty
    // string makes the field show that text.
    setKnown((now) => ({ ...now, given: reported && value, isWriting: false }));
    onChange?.({ [name]: reported }, true);
  }, PAUSE);

  const hasFocus = useRef(false);

  function write(typed: string) {
    setKnown({ given: value, text: typed, isWriting: true });
    show.set(typed);
    if (!keyboard.isComposing()) show.flush();
    if (typed === '' && hasFocus.current) updateText.hold(typed);
    else updateText.set(typed);
  }

  function leave() {
    hasFocus.current = false;
    updateText.flush();
  }

  function setSentence(sentence: SentenceRecord) {
    write(sentence.content ?? '');
    onSentence?.(sentence);
  }

  return (
    <View>
      <ControlRow
        subject={subject}
        style={multiline ? styles.tallRow : styles.lowRow}
        subjectStyle={multiline && styles.tallSubject}
        moreStyle={!canClear && styles.noMore}
        more={
          canClear &&
          text !== '' && <MoreButton title="清空" label={`清空${subject ?? ''}`} onPress={() => write('')} />
        }
      >
        <TextInput
          autoFocus={isNew}
          value={text === newText ? '' : text}
          multiline={multiline}
          placeholder="请输入内容"
          placeholderTextColor={Theme.commentForm.placeholderColor}
          aria-label={subject}
          inputMode={numeric ? 'numeric' : undefined}
          style={[styles.input, multiline && styles.tall, height !== undefined && { height }]}
          maxLength={maxLength}
          countsCharacters
          onTooLong={() => formToast(`请输入 ${maxLength} 个以内的文字`)}
          onChangeText={write}
          onFocus={() => void (hasFocus.current = true)}
          onBlur={leave}
        />
      </ControlRow>
      {takesSentence && (
        <Touchable style={styles.library} onPress={() => new Navigator().push('sentenceSearch', { setSentence })}>
          <Image source={book} tintColor={Colors.orangeyYellow} style={styles.book} />
          <Text maxScale={1} style={styles.libraryText}>
            从句子库中选取
          </Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  lowRow: { paddingVertical: 4 },
  tallRow: { alignItems: 'flex-start' },
  tallSubject: { paddingTop: 14 },
  noMore: { display: 'none' },
  input: {
    flex: 1,
    minWidth: 0,
    height: 38,
    paddingHorizontal: 10,
    borderRadius: 6,
    // Mobile browsers zoom into text fields whose font size is less than 16.
    fontSize: 16,
    color: Theme.common.fontColor,
    backgroundColor: Theme.commentForm.inputBackground,
  },
  tall: { height: 160, paddingVertical: 10, lineHeight: 24, textAlignVertical: 'top' },
  library: {
    flexDirection: 'row',
    alignSelf: 'flex-end',
    alignItems: 'center',
    gap: 6,
    height: 40,
    paddingHorizontal: 15,
  },
  book: { width: 18, height: 22 },
  libraryText: { fontSize: 13, color: Colors.orangeyYellow },
});
