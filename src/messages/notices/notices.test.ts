import type { NoticeRecord } from '@/api/notices';

import { groupLive, namesOf } from './rows';

const from = (user_id: number) => ({ user_id, username: `u${user_id}`, avatar: '' });
const notice = (objId: number, type: string, worksId: number | undefined, user: number): NoticeRecord => ({
  objId,
  message: { type, text: '真好', ...(worksId && { works: { id: worksId } }) },
  from: from(user),
});

test('combines live likes of a work in one row, at the position of the first', () => {
  const rows = groupLive([
    notice(1, 'works-like', 5, 2),
    notice(2, 'works-comment', 5, 3),
    notice(3, 'works-like', 5, 4),
    notice(4, 'works-like', 5, 2),
    notice(5, 'works-like', undefined, 2),
    // These likes are by users who have deleted their accounts since.
    { ...notice(6, 'works-like', 5, 9), from: undefined },
    { ...notice(7, 'works-like', 8, 9), from: undefined },
  ]);
  expect(rows.map(({ type, fromUsers }) => [type, fromUsers.map(({ user_id }) => user_id)])).toEqual([
    ['works-like', [2, 4]],
    ['works-comment', [3]],
    ['works-like', []],
  ]);
});

test('reads the comment of a live notice, which may have no date', () => {
  const live = { ...notice(9, 'works-comment', 5, 3), create_at: undefined };
  const [row] = groupLive([
    { ...live, message: { ...live.message, text: undefined, comment: { id: 4, content: '好' } } },
  ]);
  expect(row).toMatchObject({ comment: { id: 4, content: '好' }, create_at: undefined });
});

test('returns at most five names', () => {
  expect(namesOf([])).toBe('已注销用户');
  expect(namesOf([1, 2, 3, 4, 5].map(from))).toBe('u1，u2，u3，u4，u5');
  expect(namesOf([1, 2, 3, 4, 5, 6, 7].map(from))).toBe('u1，u2，u3，u4，u5');
});
