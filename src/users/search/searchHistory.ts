/** What was searched for on this phone, the newest first. Each kind of search has a list of its own. */
import { jsonStore } from '@/services/jsonStore';

export type SearchKind = '' | 'zhonghua';

const keyOf = (kind: SearchKind) => `common-search-history${kind}`;
const most = 10;

const read = (kind: SearchKind) =>
  jsonStore
    .get<string[]>(keyOf(kind))
    // What can't be read is given up: the next search begins the list anew.
    .catch(() => null)
    .then((texts) => (Array.isArray(texts) ? texts : []));

async function write(kind: SearchKind, texts: string[]) {
  if (texts.length > 0) await jsonStore.set(keyOf(kind), texts);
  else await jsonStore.remove(keyOf(kind));
  return texts;
}

export const searchHistory = {
  read,

  /** Kept without the signs round a topic's name. */
  async add(kind: SearchKind, keywords: string): Promise<void> {
    const text = keywords.replaceAll('#', '').trim();
    if (text) await write(kind, [...new Set([text, ...(await read(kind))])].slice(0, most));
  },

  /** Answers what is left. */
  remove: async (kind: SearchKind, text: string) => write(kind, (await read(kind)).filter((kept) => kept !== text)),

  clear: (kind: SearchKind) => write(kind, []),
};
