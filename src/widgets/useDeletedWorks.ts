import { useAppEvent } from '@/kit/useAppEvent';

/** Tells a list of works which row to take away, whoever deleted the work: `useDeletedWorks(loader.remove)`. */
export function useDeletedWorks(remove: (id: number, byOthers?: boolean) => void): void {
  useAppEvent('works-delete', ({ message }) => message?.works && remove(message.works.id, true));
  useAppEvent('works-deleted', ({ id, byOthers }) => remove(id, byOthers));
}
