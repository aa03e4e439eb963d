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
  /** The work that was tapped; its id is enough. Without it the list begins with its own first one. */
  item?: WorksRecord;
  works?: WorksRecord[];
  subject?: string;
  index?: number;
  /** The work that is looked at now: with it a reload begins. */
  shownId?: number;
  _parent?: object;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    fullScreenWorks: Props;
  }
}

/** Works one at a time, each as large as the screen. */
export default function FullScreenWorks({ item, shownId, ...params }: Props) {
  const [first] = useState<WorksRecord | undefined>(() => (shownId ? { id: shownId } : item));
  return first?.images ? <Viewer item={first} {...params} /> : <LoadingViewer worksId={first?.id} {...params} />;
}

function LoadingViewer({ worksId, ...params }: Props & { worksId?: number }) {
  // A guest who signs in goes on with the same work, even if the list begins with another one then.
  const first = useRef<WorksRecord>(undefined);
  const {
    value: item,
    hasFailed,
    isLoading,
    reload,
  } = useLoad(async () => (first.current ??= await (worksId ? Works.find(worksId) : findFirst(params))));
  if (item) return <Viewer item={item} {...params} />;
  if (worksId && !isLoading && !hasFailed) return <DeletedPage />;
  return (
    <BasePage navItems={{ title: { text: params.subject } }} isLoading={isLoading}>
      {(hasFailed || !isLoading) && <Reload onReload={reload} />}
    </BasePage>
  );
}

function Viewer({ item, ...params }: Props & { item: WorksRecord }) {
  // Whoever opens the viewer may hold a work that no list has brought.
  useState(() => Works.getWorksItem(item.id, false) ?? Works.setWorksList(item));
  const View = item.images?.[0]?.video ? VideoWorks : PictureWorks;
  return <View item={item} {...params} />;
}
