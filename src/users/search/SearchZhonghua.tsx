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

/** Finds works among those chosen for the collection. */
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
