/** Actions on the user's own works. */
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { tellFailure } from '@/widgets/form/notices';

/**
 * Deletes a work after the user has confirmed it. Lists remove deleted works themselves; `onDeleted` is for other
 * consequences.
 */
export function deleteWorks({ id }: WorksRecord, onDeleted?: () => void): void {
  alerts.show('删除确认', '确信删除该图片吗？', [
    { text: '取消' },
    { text: '确定', onPress: () => void Works.delete(id).then(onDeleted, tellFailure) },
  ]);
}

/** Makes a work public or private. */
export const togglePublic = ({ id }: WorksRecord, isPublic: boolean) =>
  void Works.setPublic(id, isPublic).catch(() => undefined);
