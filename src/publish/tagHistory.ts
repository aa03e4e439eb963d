/** The tags that this phone has used last, the newest first. */
import { jsonStore } from '@/services/jsonStore';

import { withTags } from './choices';

const key = 'works-publish-history-tags';
const most = 10;

export const tagHistory = {
  read: async () => (await jsonStore.get<string[]>(key).catch(() => null)) ?? [],

  add: (tags: string[]) => jsonStore.update<string[]>(key, (kept) => withTags(tags, kept ?? []).slice(0, most)),

  clear: () => jsonStore.remove(key),
};
