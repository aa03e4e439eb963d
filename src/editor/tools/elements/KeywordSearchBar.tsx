import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

/** Reports each keyword that is searched for, and nothing when the field is cleared. */
export function KeywordSearchBar({ onSearch }: { onSearch: (keyword: string) => void }) {
  const [text, setText] = useState('');

  function submit() {
    const keyword = text.trim();
    if (keyword) onSearch(keyword);
  }

  function clear() {
    setText('');
    onSearch('');
  }

  return (
    <View style={styles.box}>
      <Icons.Ionicons name="ios-search" size={15} color={Theme.searchBox.borderColor} />
      <TextInput
        value={text}
        aria-label="搜索贴纸"
        placeholder="请输入关键词"
        placeholderTextColor={Theme.searchBox.borderColor}
        returnKeyType="search"
        style={styles.input}
        onChangeText={setText}
        onSubmitEditing={submit}
      />
      {text !== '' && (
        <Touchable aria-label="清空" style={styles.clear} onPress={clear}>
          <Icons.Ionicons name="ios-close-circle" size={17} color={Theme.searchBox.borderColor} />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    width: Screen.width - 150,
    height: 32,
    paddingLeft: 10,
    borderRadius: 16,
    backgroundColor: Theme.searchBox.background,
  },
  // Browsers of phones zoom into fields with smaller letters.
  input: { flex: 1, minWidth: 0, height: 32, paddingHorizontal: 6, paddingVertical: 0, fontSize: 16, color: Theme.searchBox.fontColor },
  clear: { height: 32, justifyContent: 'center', paddingHorizontal: 8 },
});
