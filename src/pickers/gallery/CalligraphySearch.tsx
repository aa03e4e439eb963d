import { ScrollView, StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { searchHistory } from '@/models/searchHistory';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Theme } from '@/theme/Theme';
import { SearchForm } from '@/widgets/SearchForm';
import { SearchChips, SearchHistory } from '@/widgets/SearchHistory';

declare module '@/services/navigation/routes' {
  interface Routes {
    calligraphySearch: NoParams;
  }
}

export default function CalligraphySearch() {
  const navigator = useNavigator();
  const { value: hot = [] } = useLoad(async () => (await ask(API.artPhotos.hotKeywords)).data?.hot_words);
  const show = (keywords: string) => navigator.push('calligraphyCategory', { keywords, mode: 'search' });

  function search(typed: string) {
    const keywords = typed.trim();
    if (!keywords) return;
    searchHistory.add('art', keywords).catch(() => undefined);
    show(keywords);
  }

  return (
    <BasePage navItems={{ title: { text: '搜索书画' } }} statusBarStyle="default">
      <SearchForm autoFocus placeholder="请输入图片关键词" onSearch={search} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <SearchHistory kind="art" onSearch={show} />
        {hot.length > 0 && <Text style={styles.title}>热门搜索</Text>}
        <SearchChips texts={hot} onPress={show} />
      </ScrollView>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16 },
  title: { fontSize: 16, lineHeight: 40, fontWeight: 'bold', color: Theme.common.fontColor },
});
