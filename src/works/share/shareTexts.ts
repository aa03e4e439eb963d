/** The titles, descriptions and links with which works are shared in other apps. */
import type { WorksRecord } from '@/api/works';
import { showMentions } from '@/models/mentionMarkup';
import { nameOf } from '@/models/nameOf';
import { deployment } from '@/platform/deployment';
import { beginningOf } from '@/services/characters';
import { Lang } from '@/services/Lang';

export const shareTag = () => Lang.getLang().shareTag;

/** Titles and descriptions must have more characters than this to be used. Shorter ones say too little on their own. */
const MEANINGFUL = 4;
const LONGEST = 100;

/** Returns the beginning of a text in one line, without HTML tags and mention markup. */
const plain = (text: string) =>
  beginningOf(
    showMentions(text)
      .replace(/<[^<>]+>/g, '')
      .replace(/\s+/g, ' '),
    LONGEST,
  );

export function getShareTitle({ shareInfo, title = '', description = '', user }: WorksRecord): string {
  if (shareInfo?.shareTitle) return shareInfo.shareTitle;
  if (title.length > MEANINGFUL) return beginningOf(title, LONGEST);
  if (description.length > MEANINGFUL) return plain(description);
  return user?.username ? `@${user.username} 在Quillet发布了新作品，快点开瞅瞅！` : shareTag();
}

export function getShareDescription({ shareInfo, description = '', user }: WorksRecord): string {
  if (shareInfo?.shareDescription) return shareInfo.shareDescription;
  if (description.length > MEANINGFUL) return `@${nameOf(user)} 在Quillet发布的新作品`;
  return description ? plain(description) : shareTag();
}

/** Returns the URL of the work's web page, which people without the app can open. */
export const getShareLink = ({ shareInfo, hash_id, id }: WorksRecord): string =>
  shareInfo?.shareLink || `${deployment.get('worksSite')}/works/detail/${hash_id || id}`;

/**
 * Returns the text of a post on Weibo, which consists of a single string with the tag, description, link and author.
 */
export function getPostText({ tags = [], user }: WorksRecord, description: string, link?: string): string {
  const topic = tags.length > 0 ? `#${tags[0]}# ` : '';
  const body = description && description !== shareTag() ? `${beginningOf(description, 12)}...` : shareTag();
  return `${topic}${body}${link ? `点我看完整作品 >> ${link}` : ''} - ${nameOf(user)}@QuilletAPP`;
}
