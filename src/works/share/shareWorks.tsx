import type { WorksRecord } from '@/api/works';
import { PrivateOverlay } from '@/kit/PrivateOverlay';
import { fetchPart } from '@/services/fetchPart';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';

interface Options {
  /** The index of the picture that is visible when the user taps 分享. Posters show this picture. */
  currentImageIndex?: number;
  parent?: { onRefresh?(): void };
}

/**
 * Opens the panel to share a work, if its author allows sharing. For a repost, the original work is shared, and the
 * author of that work decides.
 */
export async function shareWorks(works: WorksRecord, { currentImageIndex = 0, parent }: Options = {}): Promise<void> {
  const target = works.forwardWorks ?? works;
  if (target === 'deleted') {
    Tools.toast('转发的内容已被删除');
    return;
  }
  const isOwn = User.isLogin && target.user?.user_id === User.user_id;
  if (!target.allowShare && !isOwn) {
    Tools.toast('该作品发布者设置了不允许分享');
    return;
  }
  if (!(await isAllowed(Permissions.requestPhotos()))) return;
  const part = await fetchPart(() => import('./SharePanel'));
  if (!part) return;
  const index = target === works ? currentImageIndex : 0;
  Siblings.show(
    <PrivateOverlay unless={target.public}>
      <part.SharePanel item={target} currentImageIndex={index} parent={parent} />
    </PrivateOverlay>,
    { backgroundColor: 'transparent' },
  );
}
