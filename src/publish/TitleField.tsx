import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { longestTitle, typedTitle } from './choices';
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
        maxLength={longestTitle}
        value={title}
        onChangeText={(text) => decide({ title: typedTitle(text) })}
        style={[styles.field, { fontSize }]}
      />
      <Text style={styles.count}>{`${title.length}/${longestTitle}`}</Text>
    </View>
  );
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
    // A long title wraps to a second line. Phones enlarge the text field automatically, browsers only with this style.
    fieldSizing: 'content',
  } as object,
  count: { marginTop: 14, fontSize: 12, color: Theme.common.fontColorLight },
});
