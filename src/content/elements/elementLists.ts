/** The service's elements, and those that the user picked last. */
import type { ElementRecord } from '@/api/catalogue';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

/** Kinds that need what the photo editor hasn't got. */
const hidden = new Set<number | undefined>([19, 21, 22, 28, 26, 27, 7, 388]);

/** For the photo editor: of a category, or found by some words. */
export const getElements = async (tag: string): Promise<ElementRecord[]> => {
  const { elements = [] } = await post({ url: API.elements.search, data: { tag, pageSize: 1000 } });
  return elements.filter(({ id }) => !hidden.has(id));
};

/** The editors can't take the same kinds: each has its own. */
const keys = { photo: 'elements-latest-used3', markup: 'elements-latest-used2' };
type Editor = keyof typeof keys;
const most = 36;

/** Newest first; none when they can't be read. */
export const getLatest = async (editor: Editor): Promise<ElementRecord[]> =>
  (await Settings.getItem<ElementRecord[]>(keys[editor]).catch(() => null)) ?? [];

export async function keepLatest(editor: Editor, element: ElementRecord): Promise<void> {
  await Settings.updateItem<ElementRecord[]>(keys[editor], (stored) =>
    [element, ...(stored ?? []).filter(({ id }) => String(id) !== String(element.id))].slice(0, most),
  );
  if (editor === 'photo') EventEmitter.emit('pe-elements-recent-update');
}
