/** The tags that authors choose for their works. */
import { visibleText } from '@/services/characters';
import { jsonStore } from '@/services/jsonStore';

import { withTags } from './choices';

const key = 'works-publish-history-tags';
const most = 10;

/** The tags that were last used on this device, the newest first. */
export const tagHistory = {
  read: async () => (await jsonStore.get<string[]>(key).catch(() => null)) ?? [],

  add: (tags: string[]) => jsonStore.update<string[]>(key, (kept) => withTags(tags, kept ?? []).slice(0, most)),

  clear: () => jsonStore.remove(key),
};

const mostTags = 5;
const mostHotTopics = 2;
const longestTag = 12;

/** Returns the list with the new tag, or the reason why the tag can't be added. */
export function chooseTag(text: string, chosen: string[], hotTopics: string[]): string[] | { refusal: string } {
  const tag = visibleText(text.replace(/[#＃,，]/g, ''));
  if (!tag) return chosen;
  if (chosen.length >= mostTags) return { refusal: '最多可选择5个标签' };
  const isHot = (each: string) => hotTopics.includes(each);
  if (isHot(tag) && chosen.filter(isHot).length >= mostHotTopics) return { refusal: '最多可设置2个热门话题' };
  return withTags(chosen, [tag]);
}

/** Returns an error message if the typed tag is invalid. */
export function checkTyped(text: string): string | undefined {
  if (!visibleText(text)) return '请输入标签内容';
  return text.trim().length > longestTag ? '标签请不要超过12个字' : undefined;
}
