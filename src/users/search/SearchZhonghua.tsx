/*
 * Searches only works with one fixed system tag, using the same search state, field and results as
 * the general search. Its history is kept under a kind of its own, and popular searches are left
 * out.
 */
import { BasePage } from '@/kit/BasePage';

import { SearchBox } from './SearchBox';
import { SearchStart } from './SearchStart';
import { useSearch } from './useSearch';
import { WorksResults } from './WorksResults';

declare module '@/services/navigation/routes' {
  interface Routes {
    searchZhonghua: { tag?: string };
  }
}

/** Searches the works that were selected for the collection 中华之美. */
export default function SearchZhonghua() {
  const search = useSearch('zhonghua');
  return (
    <BasePage
      navItems={{ title: { component: <SearchBox search={search} placeholder="搜索入选作品" /> } }}
      statusBarStyle="default"
    >
      {search.keywords !== '' && <WorksResults keywords={search.keywords} systemTags="中华之美" />}
      {search.hasHistory && <SearchStart kind="zhonghua" hideHot onSearch={search.start} />}
    </BasePage>
  );
}
