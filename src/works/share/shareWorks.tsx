import type { WorksRecord } from '@/api/works';
import { PrivateOverlay } from '@/kit/PrivateOverlay';
import { originalOf } from '@/models/originals';
import { fetchPart } from '@/services/fetchPart';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';

import { showWorksActions } from '../card/WorksActionSheet';

interface Options {
  /** The index of the picture that is visible when the user taps 分享. Posters show this picture. */
  currentImageIndex?: number;
  parent?: { onRefresh?(): void };
}

/**
 * Opens the panel to share a work, if its author allows sharing. For a repost, the original work is shared, and the
 * author of that work decides. The user can also report `works` itself or block its author. If the work can't be shared,
 * the menu of its card offers this.
 */
export async function shareWorks(works: WorksRecord, { currentImageIndex = 0, parent }: Options = {}): Promise<void> {
  const target = originalOf(works);
  if (target === 'deleted') {
    Tools.toast('转发的内容已被删除');
    return;
  }
  const isOwn = ({ user }: WorksRecord) => User.isLogin && user?.user_id === User.user_id;
  if (!target.allowShare && !isOwn(target)) {
    const canReport = !isOwn(works);
    // At its usual position, the toast would cover the option to report the work.
    Tools.toast('该作品发布者设置了不允许分享', canReport ? { position: 'center' } : {});
    if (canReport) showWorksActions({ item: works, parent });
    return;
  }
  if (!(await isAllowed(Permissions.requestPhotos()))) return;
  const part = await fetchPart(() => import('./SharePanel'));
  if (!part) return;
  Siblings.show(
    <PrivateOverlay unless={target.public}>
      <part.SharePanel item={target} opened={works} currentImageIndex={currentImageIndex} parent={parent} />
    </PrivateOverlay>,
    { backgroundColor: 'transparent' },
  );
}
