/** Actions on the user's own works. */
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { tellFailure } from '@/widgets/form/notices';

/**
 * Deletes a work after the user has confirmed it. Lists remove deleted works themselves; `onDeleted` is for other
 * consequences.
 */
export function deleteWorks({ id, images = [], forwardWorks }: WorksRecord, onDeleted?: () => void): void {
  // The pictures of a repost belong to the original work, which remains.
  const hasSeveral = images.length > 1 && !forwardWorks;
  alerts.show('删除确认', hasSeveral ? `确信删除该作品的全部${images.length}张图片吗？` : '确信删除该图片吗？', [
    { text: '取消' },
    { text: '确定', onPress: () => void Works.delete(id).then(onDeleted, tellFailure) },
  ]);
}

/** Makes a work public or private. */
export const togglePublic = ({ id }: WorksRecord, isPublic: boolean) =>
  void Works.setPublic(id, isPublic).catch(() => undefined);
