/** The service's elements, and those that the user picked last. */
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';
import type { ElementRecord } from '@/templates/records';

/** Kinds that need what the photo editor hasn't got. */
const hidden = new Set<number | undefined>([19, 21, 22, 28, 26, 27, 7, 388]);

/** Of a category, or found by some words. */
export const getElements = async (tag: string): Promise<ElementRecord[]> => {
  const { elements } = await post({ url: API.elements.search, data: { tag, pageSize: 1000 } });
  return elements.filter(({ id }) => !hidden.has(id));
};

const key = 'elements-latest-used3';
const most = 36;

/** Newest first; none when they can't be read. */
export const getLatest = async (): Promise<ElementRecord[]> =>
  (await Settings.getItem<ElementRecord[]>(key).catch(() => null)) ?? [];

export async function keepLatest(element: ElementRecord): Promise<void> {
  await Settings.updateItem<ElementRecord[]>(key, (stored) =>
    [element, ...(stored ?? []).filter(({ id }) => id !== element.id)].slice(0, most),
  );
  EventEmitter.emit('pe-elements-recent-update');
}
