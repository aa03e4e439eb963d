import { useRef, useState } from 'react';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useLoad } from '@/kit/useLoad';
import { Works } from '@/models/Works';

import { DeletedPage } from './PicturePage';
import { PictureWorks } from './PictureWorks';
import { VideoWorks } from './VideoWorks';
import { findFirst, type ListParams } from './WorksSource';

interface Props extends ListParams {
  /**
   * The work that the user has tapped. Its id is enough. Without it, the viewer starts with the first work of the list.
   */
  item?: WorksRecord;
  works?: WorksRecord[];
  subject?: string;
  index?: number;
  /** The id of the visible work, so that the viewer starts with the same work after the page was reloaded. */
  shownId?: number;
  _parent?: object;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    fullScreenWorks: Props;
  }
}

/** The full-screen viewer, which shows one work at a time. */
export default function FullScreenWorks({ item, shownId, ...params }: Props) {
  const [first] = useState<WorksRecord | undefined>(() => (shownId ? { id: shownId } : item));
  return first?.images ? <Viewer item={first} {...params} /> : <LoadingViewer worksId={first?.id} {...params} />;
}

function LoadingViewer({ worksId, ...params }: Props & { worksId?: number }) {
  // A guest who signs in continues with the same work, even if the list then starts with another one. What a signed-in
  // user has loaded can be private, so the next user doesn't get it.
  const seenByGuest = useRef<WorksRecord>(undefined);
  async function load() {
    if (seenByGuest.current) return seenByGuest.current;
    const isGuest = !User.isLogin;
    const works = await (worksId ? Works.find(worksId) : findFirst(params));
    if (isGuest) seenByGuest.current = works;
    return works;
  }
  const { value: item, hasFailed, isLoading, reload } = useLoad(load);
  if (item) return <Viewer item={item} {...params} />;
  if (worksId && !isLoading && !hasFailed) return <DeletedPage />;
  return (
    <BasePage navItems={{ title: { text: params.subject } }} isLoading={isLoading}>
      {(hasFailed || !isLoading) && <Reload onReload={reload} />}
    </BasePage>
  );
}

function Viewer({ item, ...params }: Props & { item: WorksRecord }) {
  // The opening screen may pass a work that isn't in the cache of works yet.
  useState(() => Works.getWorksItem(item.id, false) ?? Works.setWorksList(item));
  const View = item.images?.[0]?.video ? VideoWorks : PictureWorks;
  return <View item={item} {...params} />;
}
