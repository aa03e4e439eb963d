import type { UserRecord } from '@/api/people';
import type { FetchPage } from '@/widgets/PagedLoader';

/** The title above a section of the list. */
export interface SectionTitle {
  id: string;
  title: string;
}

export type MentionRow = SectionTitle | UserRecord;

export const isTitle = (row: MentionRow): row is SectionTitle => 'title' in row;

const followed: SectionTitle = { id: 'section-follows', title: '关注的人' };
const found: SectionTitle = { id: 'section-search', title: '搜索结果' };

/** If a page has fewer followed users than this, the other users are searched, too. */
const FEW = 10;

const isOffered = ({ user_id }: UserRecord) => !User.blacklists?.includes(user_id);

/**
 * Lists the users whom the user may want to mention: first those they follow, page by page, and then all other users
 * with a matching name. Users whom they have blocked are left out. The paged list itself removes duplicates.
 */
export function mentionPages(keywords: string): FetchPage<MentionRow> {
  /** State of the current listing: the last page that contains followed users. */
  let listing = { lastFollows: Infinity };

  return async (page) => {
    if (page === 1) listing = { lastFollows: Infinity };
    const current = listing;
    const rows: MentionRow[] = [];

    if (page <= current.lastFollows) {
      const follows = await User.getFollows({ keywords, page });
      const offered = follows.filter(isOffered);
      if (offered.length > 0) rows.push(followed, ...offered);
      if (follows.length >= FEW) return rows;
      current.lastFollows = page;
    }
    if (!keywords) return { items: rows, hasMore: false };

    const others = await User.searchUser({ keywords, page: page - current.lastFollows + 1 });
    const offered = others.filter(isOffered);
    if (rows.length > 0 || offered.length > 0) rows.push(found, ...offered);
    return { items: rows, hasMore: others.length > 0 };
  };
}
