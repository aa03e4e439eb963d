/*
 * The common screen for details that consist of a single text. `value` goes into `useProfileText`,
 * which holds what is typed and decides when the screen closes; the button in the header hands the
 * text to the caller's `save`.
 */
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { SettingList, SettingNote } from '../SettingRow';
import { type ProfileProps, useProfileText } from './useProfileChange';

interface Props extends Pick<ProfileProps, '_parent'> {
  /**
   * Also part of the name under which an unsaved text is kept, so editors with the same title
   * would share that text.
   */
  title: string;
  placeholder: string;
  /** An explanation below the text field. */
  hint?: string;
  value?: string;
  /**
   * The counter uses `text.length`, which counts UTF-16 units: an emoji such as 😀 takes 2.
   */
  longest: number;
  multiline?: boolean;
  /**
   * Must reject if the text was not stored, since fulfilment counts as saved and lets the screen
   * close.
   */
  save: (text: string) => Promise<void>;
}

/** A screen to edit one text of the profile. It shows how many characters are used. */
export function TextEditor({ title, placeholder, hint, value = '', longest, multiline, save, _parent }: Props) {
  const { text, write, save: saveText, onPop, isLoading } = useProfileText(`profile ${title}`, value, { _parent });
  // The request sends the text of the render in which the button was pressed. The toast also
  // appears if the screen then stays open because the user has written on.
  const onRight = () =>
    saveText(
      () => save(text),
      () => Tools.toast('修改完成.'),
    );

  const rightItem = { text: '保存', style: { color: Colors.goldenYellow } };
  return (
    <BasePage
      navItems={{ title: { text: title }, rightItem, onRight, onPop }}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      <SettingList>
        <View style={[styles.box, multiline && styles.high]}>
          <TextInput
            autoFocus
            multiline={multiline}
            maxLength={longest}
            placeholder={placeholder}
            placeholderTextColor={Colors.grey}
            value={text}
            onChangeText={write}
            style={[styles.field, multiline ? styles.highField : styles.lowField]}
          />
          <Text style={styles.count}>{`${text.length}/${longest}`}</Text>
        </View>
        {hint && <SettingNote>{hint}</SettingNote>}
      </SettingList>
    </BasePage>
  );
}

/**
 * With `multiline`, `high` turns the row into a column, so the counter moves from beside the field
 * to below it. `minWidth: 0` lets a single-line field shrink and leave room for the counter.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 10,
    paddingHorizontal: 16,
    backgroundColor: Theme.backgroundLight,
  },
  high: { flexDirection: 'column', alignItems: 'flex-end', paddingVertical: 12 },
  field: { fontSize: 16, color: Theme.setting.fontColor },
  lowField: { flex: 1, minWidth: 0, height: 52 },
  highField: { width: '100%', height: 160, lineHeight: 24, textAlignVertical: 'top' },
  count: { marginLeft: 8, fontSize: 14, color: Colors.grey },
});
