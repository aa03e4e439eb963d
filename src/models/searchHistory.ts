/** What was searched for on this phone, the newest first. Each kind of search has a list of its own. */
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

/** What can't be read any more is given up, and the list begins anew. */
function change(kind: SearchKind, edit: (texts: string[]) => string[]): Promise<string[]> {
  const key = keyOf(kind);
  return jsonStore
    .update<string[]>(key, (stored) => edit(listOf(stored)))
    .catch(() => jsonStore.remove(key).then(() => jsonStore.update(key, () => edit([]))));
}

export const searchHistory = {
  read: (kind: SearchKind) => jsonStore.get(keyOf(kind)).then(listOf, () => []),

  /** Kept without the signs round a topic's name. */
  async add(kind: SearchKind, keywords: string): Promise<void> {
    const text = keywords.replaceAll('#', '').trim();
    if (text) await change(kind, (texts) => [...new Set([text, ...texts])].slice(0, most));
  },

  /** Answers what is left. */
  remove: (kind: SearchKind, text: string) => change(kind, (texts) => texts.filter((kept) => kept !== text)),

  clear: (kind: SearchKind) => change(kind, () => []),
};
