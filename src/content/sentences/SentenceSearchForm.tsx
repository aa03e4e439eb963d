import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useBack, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { searchHistory } from '@/models/searchHistory';
import { keyboard } from '@/platform/keyboard';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { SearchRow } from '@/widgets/SearchForm';
import { SearchChips, SearchHistory } from '@/widgets/SearchHistory';

import { useCategories } from './categories';

/**
 * The state of a sentence search: the text in the field and the keyword that was submitted. While there are search
 * results, the back button closes them instead of the screen.
 */
export function useSentenceSearch(firstKeyword = '') {
  const [text, setText] = useState(firstKeyword);
  const [keyword, setKeyword] = useState(firstKeyword.trim());
  const [hasHistory, showHistory] = useState(false);

  function search(typed: string) {
    keyboard.dismiss();
    setText(typed);
    setKeyword(typed.trim());
    showHistory(false);
    if (!typed.trim()) return;
    Tools.UMeng.Event('SearchWords');
    // If the keyword can't be added to the search history, the search continues nevertheless.
    void searchHistory.add('sentences', typed).catch(() => undefined);
  }
  useBack(() => {
    if (!hasHistory && !keyword) return false;
    if (hasHistory) showHistory(false);
    else search('');
    return true;
  });
  return { text, setText, keyword, hasHistory, showHistory, search };
}

interface Props {
  search: ReturnType<typeof useSentenceSearch>;
  /** Whether the form is on a tab of the home screen, where the navigation bar has no back button. */
  isAtIndex?: boolean;
  /** Whether the search button opens the user's favourites while the field is empty. */
  hasFavorites?: boolean;
}

/** The search field in the navigation bar of sentence screens. */
export function SentenceSearchForm({ search: { text, setText, showHistory, search }, isAtIndex, hasFavorites }: Props) {
  const navigator = useNavigator();
  function showFavorites() {
    if (User.isLogin) navigator.push('sentenceSearch', { loadFavorite: true });
    else navigator.push('preLogin');
  }
  return (
    <SearchRow
      text={text}
      placeholder="请输入句子关键词"
      button={hasFavorites && text === '' ? { title: '我的收藏', onPress: showFavorites } : undefined}
      style={isAtIndex ? styles.tab : styles.bar}
      onChangeText={setText}
      onClear={() => search('')}
      onFocus={() => showHistory(true)}
      onSubmit={() => search(text)}
    />
  );
}

/** The search history and popular tags, which cover the list of sentences while the search field has focus. */
export const SentenceSearchHistory = ({ search: { hasHistory, search } }: Pick<Props, 'search'>) =>
  hasHistory && <Suggestions onSearch={search} />;

function Suggestions({ onSearch }: { onSearch: (keyword: string) => void }) {
  const { categories } = useCategories();
  return (
    <ScrollView style={styles.history} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <SearchHistory kind="sentences" onSearch={onSearch} />
      <Text style={styles.title}>热门标签</Text>
      <SearchChips texts={categories.flatMap(({ name }) => name?.split(',')[0] ?? [])} onPress={onSearch} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { width: Screen.width - 44, marginLeft: 44 },
  tab: { width: Screen.width - 15, marginLeft: 15 },
  history: {
    position: 'absolute',
    top: Screen.navBarHeight,
    bottom: 0,
    left: 0,
    right: 0,
    backgroundColor: Theme.background,
  },
  content: { padding: 16 },
  title: { fontSize: 16, lineHeight: 40, fontWeight: 'bold', color: Theme.common.fontColor },
});
