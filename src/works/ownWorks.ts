/** What a person can do with a work of their own. */
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { tellFailure } from '@/widgets/form/notices';

/** Asks first. Lists take the work out by themselves; `onDeleted` is for what else there is to do. */
export function deleteWorks({ id }: WorksRecord, onDeleted?: () => void): void {
  alerts.show('删除确认', '确信删除该图片吗？', [
    { text: '取消' },
    { text: '确定', onPress: () => void Works.delete(id).then(onDeleted, tellFailure) },
  ]);
}

/** Shows a work to everybody, or to its author alone. */
export const togglePublic = ({ id }: WorksRecord, isPublic: boolean) =>
  void Works.setPublic(id, isPublic).catch(() => undefined);
