import { useRef, useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { useNavigator } from '@/kit/screenHooks';
import type { WorksRecord } from '@/models/records';
import { Works } from '@/models/Works';
import type { NoParams } from '@/services/navigation/routes';
import { PhotoList } from '@/pickers/library/PhotoList';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';
import { tileHeight } from '@/works/card/tileLayout';
import { WorksGridItem } from '@/works/card/WorksGridItem';

declare module '@/services/navigation/routes' {
  interface Routes {
    favorites: NoParams;
  }
}

/** What the user has kept, a page for each kind. The professional edition has no works of others. */
export default function Favorites() {
  const bar = useRef<SegmentTitleHandle>(null);
  const pager = useRef<PagerHandle>(null);
  const [isPro] = useState(() => globalThis.isAppPro === true);
  const titles = isPro ? ['图片'] : ['作品', '图片'];
  const title = (
    <SegmentTitle
      ref={bar}
      items={titles.map((each) => ({ title: each }))}
      switchSegment={(page) => pager.current?.turnTo(page)}
    />
  );
  return (
    <BasePage navItems={{ title: { component: title } }} statusBarStyle="default">
      <Pager ref={pager} style={styles.page} neighbours={titles.length} onPageChange={(page) => bar.current?.onSegmentFocus(page)}>
        {!isPro && <FavoriteWorks key="works" />}
        <PhotoList key="photos" favorite tag={null} />
      </Pager>
    </BasePage>
  );
}

function FavoriteWorks() {
  const navigator = useNavigator();
  const { list, loader, props } = usePagedList(async (page) => {
    const { works } = await Works.getWorksList({ page, filter: 'favorite' });
    for (const record of works) Works.setWorksList(record);
    return works.map((record) => ({ id: record.id, height: tileHeight(record) }));
  });
  useDeletedWorks(loader.remove);

  const showDetail = (item: WorksRecord) => {
    const works = list.items.flatMap(({ id }) => Works.getWorksItem(id, false) ?? []);
    navigator.push('fullScreenWorks', { item, works: Works.listOf(works), filter: 'favorite', page: list.page, newView: true });
  };

  if (list.items.length === 0) {
    if (list.page === 0 && list.request) return <LoadingIndicator size="large" color={Colors.grey} />;
    return <NoData text="没有搜索到相关内容" onReload={() => void loader.load()} />;
  }
  return (
    <RefreshableView
      {...props}
      enableGrid
      numColumns={2}
      style={styles.page}
      renderItem={({ item }) => <WorksGridItem item={item} showDetail={showDetail} />}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: Theme.background } });
