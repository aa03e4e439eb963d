import type { NoticeRecord, StoredNotice } from '@/api/notices';
import type { UserRecord } from '@/api/people';
import { nameOf } from '@/models/nameOf';

/** A row of a list of notices. */
export interface NoticeRow extends Omit<StoredNotice, 'id' | 'from_user' | 'works' | 'create_at'> {
  /** The id of the notice. Undefined for live notices, which can't be deleted one by one. */
  id?: number;
  key: string;
  /** The time of the notice in Unix seconds. Undefined if a live notice has no date. */
  create_at?: number;
  fromUsers: UserRecord[];
  works?: StoredNotice['works'];
}

export const toRow = ({ from_user, ...notice }: StoredNotice): NoticeRow => ({
  ...notice,
  key: `notice ${notice.id}`,
  fromUsers: from_user ? [from_user] : [],
});

/** Converts live notices about works to rows. All likes of a work become one row, at the position of the first like. */
export function groupLive(notices: NoticeRecord[]): NoticeRow[] {
  const rows = new Map<string, NoticeRow>();
  for (const { message, from, objId, create_at } of notices) {
    if (!message?.works?.id) continue;
    const isLike = message.type === 'works-like';
    const key = isLike ? `likes of ${message.works.id}` : `live ${objId}`;
    const row = rows.get(key);
    if (row) {
      if (from && row.fromUsers.every(({ user_id }) => user_id !== from.user_id)) row.fromUsers.push(from);
      continue;
    }
    rows.set(key, {
      key,
      type: message.type as NoticeRow['type'],
      status: 'new',
      create_at,
      works: { id: message.works.id },
      comment: isLike ? undefined : { id: 0, content: message.text, ...message.comment },
      fromUsers: from ? [from] : [],
    });
  }
  return [...rows.values()];
}

/** Returns the names of the first five users, separated by commas. */
export const namesOf = (users: Pick<UserRecord, 'username'>[]) => users.slice(0, 5).map(nameOf).join('，') || nameOf();
