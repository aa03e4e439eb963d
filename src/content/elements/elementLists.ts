/** Requests elements from the service, and stores which ones the user has chosen most recently. */
import type { ElementRecord } from '@/api/catalogue';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

/** Ids of elements that need features which the photo editor doesn't have. */
const hidden = new Set<number | undefined>([19, 21, 22, 28, 26, 27, 7, 388]);

/** Returns the elements for the photo editor that belong to a category or match a search term. */
export const getElements = async (tag: string): Promise<ElementRecord[]> => {
  const { elements = [] } = await post({ url: API.elements.search, data: { tag, pageSize: 1000 } });
  return elements.filter(({ id }) => !hidden.has(id));
};

/**
 * The storage keys of the recently chosen elements. Each editor has its own list, because the editors support different
 * elements.
 */
const keys = { photo: 'elements-latest-used3', markup: 'elements-latest-used2' };
type Editor = keyof typeof keys;
const most = 36;

/** Returns the recently chosen elements, newest first, or an empty list if local storage can't be read. */
export const getLatest = async (editor: Editor): Promise<ElementRecord[]> =>
  (await Settings.getItem<ElementRecord[]>(keys[editor]).catch(() => null)) ?? [];

export async function keepLatest(editor: Editor, element: ElementRecord): Promise<void> {
  await Settings.updateItem<ElementRecord[]>(keys[editor], (stored) =>
    [element, ...(stored ?? []).filter(({ id }) => String(id) !== String(element.id))].slice(0, most),
  );
  if (editor === 'photo') EventEmitter.emit('pe-elements-recent-update');
}
