import { useAppEvent } from '@/kit/useAppEvent';

/**
 * Removes deleted works from a list, whoever deleted them: `useDeletedWorks(loader.remove)`. If another user has
 * deleted the work `seenId`, which is currently open, its row stays, because the page of the work shows a notice.
 */
export function useDeletedWorks(remove: (id: number) => void, seenId?: number): void {
  const removeByOthers = (id: number) => {
    if (id !== seenId) remove(id);
  };
  useAppEvent('works-delete', ({ message }) => message?.works && removeByOthers(message.works.id));
  useAppEvent('works-deleted', ({ id, byOthers }) => (byOthers ? removeByOthers(id) : remove(id)));
}
