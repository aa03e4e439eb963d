import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LibraryCategory } from '@/api/photos';
import { BasePage } from '@/kit/BasePage';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { Reload } from '@/kit/Reload';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { wait } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { CategoryTabs } from '@/widgets/CategoryTabs';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SearchForm } from '@/widgets/SearchForm';

import type { PhotoTarget } from './choosePhoto';
import { PhotoList } from './PhotoList';

declare module '@/services/navigation/routes' {
  interface Routes {
    photoLibrary: PhotoTarget;
  }
}

const key = 'photos-category';
/** The name of the category "popular", whose list begins with the photos that the user has used most recently. */
const hot = '热门';

/** How long to wait for the service before the stored categories are shown, in milliseconds. */
const patience = 2000;

async function askCategories(): Promise<LibraryCategory[]> {
  const { category = [] } = await ask(API.getPhotoLibrary, { tag: 'category' });
  if (category.length > 0) Settings.setItem(key, { category }).catch(() => undefined);
  return category;
}

/**
 * Loads the categories of photos. If the request fails or takes too long, returns those of the last successful
 * response. A late response is only stored, because the user may be looking through a category by then.
 */
async function loadCategories(): Promise<LibraryCategory[]> {
  const answer = askCategories();
  const inTime = await Promise.race([answer, wait(patience)]).catch(() => undefined);
  if (inTime) return inTime;
  const kept = await Settings.getAnswer<{ category?: LibraryCategory[] }>(key).catch(() => null);
  return kept?.category ?? answer;
}

/** The photo library, with categories and a search. The picture picker shows the library as a tab, too. */
export function PhotoLibraryPage(target: PhotoTarget) {
  const pager = useRef<PagerHandle>(null);
  const [page, setPage] = useState(0);
  const [keywords, setKeywords] = useState('');
  const { value: categories = [], isLoading, hasFailed, reload } = useLoad(loadCategories);

  const tabs = categories.map(({ id, display_name: displayName }) => ({ id, displayName }));
  const search = (typed: string) => setKeywords(typed.trim());
  return (
    <View style={styles.page}>
      <SearchForm placeholder="请输入图片关键词" onSearch={search} />
      <View style={styles.page}>
        <CategoryTabs
          categories={tabs}
          active={page}
          onSelect={(index) => {
            setPage(index);
            pager.current?.turnTo(index, false);
          }}
        />
        {isLoading && <LoadingIndicator size="large" color={Colors.grey} />}
        {hasFailed && <Reload onReload={reload} />}
        <Pager ref={pager} style={styles.page} onPageChange={setPage}>
          {categories.map(({ id, display_name: tag }) => (
            <PhotoList key={id} tag={tag} hasRecent={tag === hot} {...target} />
          ))}
        </Pager>
        {keywords !== '' && (
          <View style={styles.results}>
            <PhotoList tag={keywords} {...target} />
          </View>
        )}
      </View>
    </View>
  );
}

export default function PhotoLibrary({ from, photoLibraryMode, _parent }: PhotoTarget) {
  return (
    <BasePage navItems={{ title: { text: '图库' } }}>
      <PhotoLibraryPage from={from ?? 'explore'} photoLibraryMode={photoLibraryMode} _parent={_parent} />
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  results: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: Theme.background },
});
