import { useAppEvent } from '@/kit/useAppEvent';

/**
 * Tells a list of works which row to take away, whoever deleted the work: `useDeletedWorks(loader.remove)`. That of
 * `seenId` stays when others have deleted it: whoever looks at it is told there.
 */
export function useDeletedWorks(remove: (id: number) => void, seenId?: number): void {
  const removeByOthers = (id: number) => {
    if (id !== seenId) remove(id);
  };
  useAppEvent('works-delete', ({ message }) => message?.works && removeByOthers(message.works.id));
  useAppEvent('works-deleted', ({ id, byOthers }) => (byOthers ? removeByOthers(id) : remove(id)));
}
