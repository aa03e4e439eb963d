import { useState } from 'react';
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
  /** The longest text that is taken, in characters as people see them. */
  maxLength?: number;
  /** A taller field. */
  multiline?: boolean;
  /** A way to the sentence library; where several lines can be written when absent. */
  takesSentence?: boolean;
  /** In points. */
  height?: number;
  numeric?: boolean;
  /** A button empties the field. */
  canClear?: boolean;
  /** Hears of a sentence that was taken from the library: its words are in the field already. */
  onSentence?: (sentence: SentenceRecord) => void;
}

/** A pause in typing that ends an edit. */
const PAUSE = 1000;

/** So soon after the last letter its characters are looked for. */
const COMPOSING = 50;

/** A component's text. It is shown at every letter, and reported as one edit when the typing rests. */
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
  const [text, setText] = useState(value);
  /** Only just added: it waits to be written. */
  const [isNew] = useState(value === newText);

  // Another text has come, such as that of an undo. What was typed here may come back late, while the typing goes on.
  const [known, setKnown] = useState({ given: value, isWriting: false });
  if (value !== known.given) {
    setKnown({ ...known, given: value });
    if (!known.isWriting) setText(value);
  }

  const show = useDelayedEdit((typed: string) => onChange?.({ [name]: typed }, false), COMPOSING);
  const updateText = useDelayedEdit((reported: string) => {
    // Where there must be a text, another one stands there now.
    setKnown({ given: reported && value, isWriting: false });
    onChange?.({ [name]: reported }, true);
  }, PAUSE);

  function write(typed: string) {
    setText(typed);
    setKnown({ given: value, isWriting: true });
    show.set(typed);
    if (!keyboard.isComposing()) show.flush();
    updateText.set(typed);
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
          onBlur={updateText.flush}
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
    // Browsers of phones zoom into fields with smaller letters.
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
