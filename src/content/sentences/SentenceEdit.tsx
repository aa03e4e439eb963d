import { StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { BasePage } from '@/kit/BasePage';
import { FormContainer } from '@/kit/FormContainer';
import { Icons } from '@/kit/Icons';
import { useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { Sentence } from '@/models/Sentence';
import { keyboard } from '@/platform/keyboard';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { sendOnce } from '@/services/sendOnce';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';
import { useUnsaved } from '@/widgets/form/useUnsaved';
import { useUnsentText } from '@/widgets/form/useUnsentText';

interface Props {
  /**
   * One of the user's own sentences. With `editMode` the screen changes this sentence; otherwise its text is the start
   * of a new one.
   */
  item?: SentenceRecord;
  editMode?: boolean;
  /** A sentence that isn't one of the user's own. Its text is the start of a new one. */
  sentence?: SentenceRecord;
  /** "explore": the sentence is used to find a matching photo and isn't saved. */
  from?: string;
  onSaved?: () => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    sentenceEdit: Props;
  }
}

/** The screen on which users write and edit their own sentences. */
export default function SentenceEdit({ item, editMode, sentence = item, from, onSaved }: Props) {
  const navigator = useNavigator();
  const close = useClose();
  const { send, isSending } = useSend();
  const first = { content: sentence?.content ?? '', source: new Sentence(sentence).getAuthorSource() ?? '' };
  // A new sentence is stored until it is saved. Changes to another one are lost when the screen closes.
  const { text: words, sent, write, send: sendText } = useUnsentText(sentence ? undefined : 'own-sentence', first);
  const isChanged = words.content !== first.content || words.source !== first.source;
  const onPop = useUnsaved(sentence !== undefined && isChanged && !isSending);
  const isSearch = from === 'explore';

  async function save(words: Words) {
    if (editMode && item?.id) await post({ url: API.users.editWords, data: { ...words, words_id: item.id } });
    else
      await sendText(() =>
        sendOnce(words, (sendId) => post({ url: API.users.createWords, data: { ...words, sendId } })),
      );
    EventEmitter.emit('user-words-updated');
    if (!navigator.componentUnmount) onSaved?.();
    close();
  }

  function finish() {
    keyboard.dismiss();
    if (isSending) return;
    const [content, source] = [visibleText(words.content), visibleText(words.source)];
    if (!content) return formToast('请输入句子内容');
    if (isSearch) return navigator.push('photoIdentify', { sentence: { content, author: source } });
    // If saving fails, the request has already shown the error.
    void send(
      () => save({ content, source }),
      () => undefined,
    );
  }

  const title = isSearch ? '文配图' : editMode ? '编辑句子' : '新建句子';
  const navItems = { title: { text: title }, rightItem: { text: isSearch ? '确定' : '保存' }, onRight: finish, onPop };
  return (
    <BasePage navItems={navItems} statusBarStyle="default" isLoading={isSending}>
      <FormContainer style={styles.page} pointerEvents={isSending ? 'none' : 'auto'}>
        <Field
          label="句子内容"
          value={words.content}
          placeholder={sent?.content || '在此输入正文'}
          onChangeText={(content) => write({ ...words, content })}
          isLong
        />
        <Field
          label="作品/作者"
          value={words.source}
          placeholder={sent?.source || '在此输入作品/作者名称'}
          onChangeText={(source) => write({ ...words, source: inTwoLines(source) })}
        />
      </FormContainer>
    </BasePage>
  );
}

/**
 * Removes an empty line, or the start of a third line, because the field is only two lines high. On Android the text
 * stays unchanged.
 */
const inTwoLines = (text: string) =>
  Screen.isAndroid || text.split('\n').length < 3 ? text : text.replace('\n\n', '\n').trim();

interface Words {
  content: string;
  source: string;
}

interface FieldProps {
  label: string;
  value: string;
  placeholder: string;
  onChangeText: (text: string) => void;
  isLong?: boolean;
}

const Field = ({ label, value, placeholder, onChangeText, isLong }: FieldProps) => (
  <View style={styles.field}>
    <View style={styles.head}>
      <Text style={styles.label}>{label}</Text>
      {value !== '' && (
        <Touchable aria-label={`清空${label}`} hitSlop={12} onPress={() => onChangeText('')}>
          <Icons.Ionicons name="ios-close-circle" size={18} color={Theme.searchBox.borderColor} />
        </Touchable>
      )}
    </View>
    <TextInput
      multiline
      value={value}
      placeholder={placeholder}
      placeholderTextColor={Theme.commentForm.placeholderColor}
      aria-label={label}
      style={[styles.input, isLong && styles.long]}
      onChangeText={onChangeText}
    />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  field: {
    padding: 20,
    paddingBottom: 14,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: 24, marginBottom: 8 },
  label: { fontSize: 13, color: Theme.common.fontColorLight },
  input: {
    height: 52,
    fontSize: 16,
    lineHeight: 26,
    color: Theme.common.fontColor,
    textAlignVertical: 'top',
  },
  long: { height: 180 },
});
