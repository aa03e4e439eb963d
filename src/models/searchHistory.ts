/** The search terms that were entered on this device, newest first. Each type of search has its own list. */
import { jsonStore } from '@/services/jsonStore';

const keys = {
  '': 'common-search-history',
  zhonghua: 'common-search-historyzhonghua',
  art: 'calligraphy-search-history',
  sentences: 'sentence-search-history',
};

export type SearchKind = keyof typeof keys;

const keyOf = (kind: SearchKind) => keys[kind];
const most = 10;

const listOf = (stored: unknown): string[] => (Array.isArray(stored) ? stored : []);

/** Changes a stored list of search terms. A list that can't be read is replaced by a new one. */
function change(kind: SearchKind, edit: (texts: string[]) => string[]): Promise<string[]> {
  const key = keyOf(kind);
  return jsonStore
    .update<string[]>(key, (stored) => edit(listOf(stored)))
    .catch(() => jsonStore.remove(key).then(() => jsonStore.update(key, () => edit([]))));
}

export const searchHistory = {
  read: (kind: SearchKind) => jsonStore.get(keyOf(kind)).then(listOf, () => []),

  /** Adds a search term to the history, without the "#" signs around the name of a topic. */
  async add(kind: SearchKind, keywords: string): Promise<void> {
    const text = keywords.replaceAll('#', '').trim();
    if (text) await change(kind, (texts) => [...new Set([text, ...texts])].slice(0, most));
  },

  /** Removes a search term from the history. Resolves with the remaining terms. */
  remove: (kind: SearchKind, text: string) => change(kind, (texts) => texts.filter((kept) => kept !== text)),

  clear: (kind: SearchKind) => change(kind, () => []),
};
