import { useEffect, useState } from 'react';

import type { WorksRecord } from '@/api/works';
import { useNavigator } from '@/kit/screenHooks';
import { useLate } from '@/kit/useLate';
import { Pager } from '@/widgets/Pager';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';

import { DeletedPage, PicturePage } from './PicturePage';
import { type ListParams, WorksSource } from './WorksSource';

/** The next page of works is requested when the user is this close to the end. */
const NEAR = 20;

/**
 * The minimum time for which a work must be visible, in milliseconds. If the user swipes past it faster, its comments
 * aren't loaded and it doesn't count as viewed.
 */
const GLANCE = 500;

/**
 * Works with pictures, which the user swipes through horizontally: first the tapped work, then the works of its list.
 */
export function PictureWorks({ item, ...params }: ListParams & { item: WorksRecord }) {
  const [source] = useState(() => new WorksSource(item, params, 'image'));
  const { list, loader } = usePagedList(source.fetchPage, '', { keepsGuestRows: true });
  const [page, setPage] = useState(0);
  const [canLeaf, setCanLeaf] = useState(true);

  const works = list.page > 0 ? list.items : [{ id: item.id }];
  useDeletedWorks(loader.remove, works[page]?.id);
  const seenId = useLate(works[page]?.id, GLANCE);
  const navigator = useNavigator();
  useEffect(() => {
    if (seenId) navigator.refresh({ shownId: seenId });
  }, [navigator, seenId]);
  function turn(to: number) {
    setPage(to);
    if (to >= works.length - NEAR) void loader.loadMore();
  }
  if (works.length === 0) return <DeletedPage />;
  return (
    <Pager style={{ flex: 1 }} canSwipe={canLeaf} onPageChange={turn}>
      {works.map(({ id }, index) => (
        <PicturePage key={id} worksId={id} isShown={index === page && id === seenId} setCanLeaf={setCanLeaf} />
      ))}
    </Pager>
  );
}
