/** The elements that the user picked last, newest first. */
import { Settings } from '@/services/Settings';
import type { ElementRecord } from '@/templates/records';

const key = 'elements-latest-used3';
const most = 36;

/** None when they can't be read. */
export const getLatest = async (): Promise<ElementRecord[]> =>
  (await Settings.getItem<ElementRecord[]>(key).catch(() => null)) ?? [];

export async function keepLatest(element: ElementRecord): Promise<void> {
  await Settings.updateItem<ElementRecord[]>(key, (stored) =>
    [element, ...(stored ?? []).filter(({ id }) => id !== element.id)].slice(0, most),
  );
  EventEmitter.emit('pe-elements-recent-update');
}
