import { View } from 'react-native';

import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { charactersOf } from '@/services/characters';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

import type { PublishForm } from './usePublishForm';

export function TitleField({ choices: { title }, decide }: PublishForm) {
  const fontSize = 16 * globalThis.fontScale * Screen.sizeScale;
  return (
    <View style={styles.box}>
      <TextInput
        multiline
        aria-label="标题"
        placeholder="添加标题更容易被推荐哦~"
        placeholderTextColor={Theme.common.fontColorLight}
        value={title}
        onChangeText={(text) => decide({ title: typedTitle(text) })}
        onBlur={() => decide({ title: fittingTitle(title) })}
        style={[styles.field, { fontSize }]}
      />
      <Text style={styles.count}>{`${title.length}/${longestTitle}`}</Text>
    </View>
  );
}

/** Titles have a greatest length, counted in UTF-16 units, and end with a whole character. */
const longestTitle = 20;

export function fittingTitle(text: string): string {
  let title = '';
  for (const character of charactersOf(text)) {
    if (title.length + character.length > longestTitle) break;
    title += character;
  }
  return title;
}

/**
 * While somebody types. Letters at the end may be pinyin, which an input method still turns into fewer
 * characters, so they may stand too far out until the field is left.
 */
export function typedTitle(typed: string): string {
  // The field may have two lines, the title has one.
  const text = typed.replace(/[\r\n]+$/, '').replace(/[\r\n]+/g, ' ');
  const letters = /[a-z' ]*$/i.exec(text)![0];
  const written = text.slice(0, text.length - letters.length);
  return written.length > longestTitle ? fittingTitle(written) : text;
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    marginHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
  },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    paddingTop: 11,
    paddingBottom: 9,
    color: Theme.common.fontColor,
    // A long title takes two lines: phones make room by themselves, browsers when asked.
    fieldSizing: 'content',
  } as object,
  count: { marginTop: 14, fontSize: 12, color: Theme.common.fontColorLight },
});
