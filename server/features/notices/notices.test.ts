/*
 * Runs the notice endpoints against one service that is started once and shared by all tests. User
 * 1 mostly acts and user 2 mostly receives; the tests then read the stored lists, the unread
 * counts and the pending live notices to see what an action left behind. State carries over
 * between tests, so those that check exact counts first mark older notices as read. A few steps go
 * straight to the database, to look up a work or to insert rows in bulk.
 */
import type { StoredNotice } from '@/api/notices';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { publishAs, signInAs, startFresh, type TestPerson } from '../../testCaller';

let running: RunningService;
let me: TestPerson;
let other: TestPerson;

beforeAll(async () => {
  running = await startFresh();
  [me, other] = [1, 2].map((userId) => signInAs(running, userId));
});
afterAll(() => running.close());

/**
 * Not a pure read for every kind: listing 'mention' also marks that person's mentions as read, so
 * its place relative to `counts` matters.
 */
const list = async (person: TestPerson, type: string): Promise<StoredNotice[]> =>
  (await person.ask(api.messages.list, { type })).messages;
const counts = (person: TestPerson) => person.ask(api.messages.getUnReadCount);
/**
 * Throws if the user has no public work, because `get` then returns undefined.
 */
const worksOf = (userId: number) =>
  (
    running.service.db.prepare('SELECT id FROM works WHERE userId = ? AND isPublic = 1 LIMIT 1').get(userId) as {
      id: number;
    }
  ).id;

test('the test account has notices of every kind', async () => {
  const system = await list(me, 'system');
  const kinds = new Set(system.map(({ relate_type }) => relate_type));
  // 'followed' is in this list because the condition for 'system' covers every relateType with
  // that type.
  expect([...kinds].sort()).toEqual(['event-html', 'event-text', 'event-url', 'event-works', 'followed']);
  expect((await list(me, 'works-like'))[0]).toMatchObject({
    works: { id: expect.any(Number) },
    from_user: { user_id: expect.any(Number) },
  });
  expect((await list(me, 'works-comment'))[0].comment!.content).not.toBe('');
  expect((await list(me, 'mention')).map(({ relate_type }) => relate_type).sort()).toEqual(['', 'works-comment']);
  // The sample mentions are stored as unread; the count is 0 only because the line above has just
  // listed them.
  expect((await counts(me)).mentions).toBe(0);
});

test('an action notifies once, counts as unread until it is read, and its notice is deleted with the content', async () => {
  // Brings the unread count to zero, so that the exact numbers below come from this test alone.
  // 'system' includes new followers.
  for (const type of ['works-like', 'works-comment', 'system', 'mention'])
    await other.ask(api.messages.setAllRead, { type });
  expect(await counts(other)).toMatchObject({ count: 0 });

  const works_id = worksOf(2);
  // Starting with 'remove' makes the first 'add' a new like even if one exists already. Two likes
  // must still leave one notice.
  for (const type of ['remove', 'add', 'remove', 'add']) await me.ask(api.worksDigg, { works_id, type });
  const { comment } = await me.ask(api.worksCommentPost, { works_id, content: '真好', sendId: 'a' });
  await me.ask(api.users.unFollow, { follow_id: 2 });
  await me.ask(api.users.follow, { follow_id: 2 });
  // The total of 3 is one like, one comment and one follow. The follow is stored with type
  // 'system' but counted under `followeds`, so `systems` stays 0.
  expect(await counts(other)).toEqual({ count: 3, systems: 0, likes: 1, comments: 1, followeds: 1, mentions: 0 });

  const [newest] = await list(other, 'works-comment');
  expect(newest).toMatchObject({
    status: 'new',
    comment: { content: '真好' },
    from_user: { user_id: 1 },
    works: { id: works_id },
  });
  // Other users can neither mark the notice as read nor delete it.
  await me.ask(api.messages.delete, { message_id: newest.id });
  await me.ask(api.messages.setStatus, { message_id: newest.id });
  // Both requests above succeed without an error, since their SQL matches id and userId together
  // and just changes no row. Only the list can show that nothing happened.
  expect((await list(other, 'works-comment'))[0]).toMatchObject({ id: newest.id, status: 'new' });

  await me.ask(api.worksCommentDelete, { works_id, comment_id: comment.id });
  expect((await list(other, 'works-comment'))[0]?.id).not.toBe(newest.id);
  // 'like' is the short name that the endpoint maps to 'works-like'.
  await other.ask(api.messages.deleteAll, { type: 'like' });
  expect(await list(other, 'works-like')).toEqual([]);
  // Of the 3 notices, the comment's went with the comment and the like's with the list, which
  // leaves the follow.
  expect(await counts(other)).toMatchObject({ count: 1, followeds: 1 });
});

test('notices about deleted comments and private works are removed', async () => {
  const [author, third] = [signInAs(running, 4), signInAs(running, 9)];
  // Joins live and stored notices into one string to search. The live ones must be fetched first,
  // because listing mentions deletes the unread live mentions.
  const heard = async (person: TestPerson) => {
    const { notifications } = await person.ask(api.messages.getNotifications);
    return JSON.stringify([notifications, await list(person, 'works-comment'), await list(person, 'mention')]);
  };
  // One call gives three people something to hear: the third user gets a reply, user 2 a mention
  // and the author a comment on the work. Returns the id of the reply.
  const answer = async (works_id: number, content: string) => {
    const { comment } = await third.ask(api.worksCommentPost, { works_id, content: '第一' });
    const mentions = [{ id: 2 }];
    return (await me.ask(api.worksCommentPost, { works_id, content, reply_id: comment.id, mentions })).comment
      .id as number;
  };
  const [hidden, open] = [publishAs(running, author), publishAs(running, author)];
  await answer(hidden, '只给你们看 @[a](id:2)');
  const deleted = await answer(open, '说错了 @[a](id:2)');
  // Without this check, the negative one below would also pass if no notice had ever been sent.
  for (const text of ['只给你们看', '说错了']) expect(await heard(third)).toContain(text);

  await author.ask(api.works.setPublic, { works_id: hidden, public: false });
  await me.ask(api.worksCommentDelete, { comment_id: deleted });
  for (const person of [third, other]) expect(await heard(person)).not.toMatch(/只给你们看|说错了/);
  // Making a work private spares its owner's notices, because the trigger skips rows whose userId
  // is the owner's.
  expect(await heard(author)).toContain('只给你们看');
});

test('a notice read in the bar above the feed is also read in the list, and vice versa', async () => {
  const works_id = worksOf(2);
  // Creates a fresh like and returns all pending live notices, of whatever kind, in the form that
  // `setReadNotifications` takes.
  const like = async () => {
    for (const type of ['remove', 'add']) await me.ask(api.worksDigg, { works_id, type });
    expect(await counts(other)).toMatchObject({ likes: 1 });
    const { notifications } = await other.ask(api.messages.getNotifications);
    return notifications.map(({ message, objId }: any) => ({ type: message.type, objId }));
  };
  await other.ask(api.messages.setAllRead, { type: 'works-like' });
  await other.ask(api.messages.setReadNotifications, { message: await like() });
  expect(await counts(other)).toMatchObject({ likes: 0 });

  await like();
  await other.ask(api.messages.setAllRead, { type: 'works-like' });
  // Expects no live notices at all, so one of another kind left over from an earlier step would
  // fail this too.
  expect((await other.ask(api.messages.getNotifications)).notifications).toEqual([]);
});

test('withdrawing a like or a follow removes the notice', async () => {
  const works_id = worksOf(2);
  // Tells whether user 3 appears in the likes and in the followers of user 2, in that order.
  const names = async () =>
    (await Promise.all(['works-like', 'followed'].map((type) => list(other, type)))).map((notices) =>
      notices.some(({ from_user }) => from_user?.user_id === 3),
    );
  const third = signInAs(running, 3);
  const change = async (like: string, follow: string) => {
    await third.ask(api.worksDigg, { works_id, type: like });
    await third.ask(follow, { follow_id: 2 });
  };
  // Clears any like or follow that exists already, so that the next call really adds both.
  await change('remove', api.users.unFollow);
  await change('add', api.users.follow);
  expect(await names()).toEqual([true, true]);
  await change('remove', api.users.unFollow);
  expect(await names()).toEqual([false, false]);
  // The live notices are kept in a table of their own, so the stored lists above don't prove that
  // these are gone.
  const { notifications } = await other.ask(api.messages.getNotifications);
  expect(notifications.filter(({ message, from }: any) => message.type === 'works-like' && from.user_id === 3)).toEqual(
    [],
  );
});

test('only users who can see a work or conversation can report it', async () => {
  const content = ['频繁骚扰'];
  // Passes by not throwing; the two calls below each change one thing that must be refused.
  await me.ask(api.report, { content, works_id: worksOf(2), user_id: 2 });
  await expect(me.ask(api.report, { content: [], user_id: 2 })).rejects.toThrow('请选择投诉原因');
  await expect(me.ask(api.report, { content, user_id: 2, conv_id: '999' })).rejects.toThrow('没有找到该对话');
});

test('deleting a work with many comments is fast, also with many unread notices', () => {
  const { db } = running.service;
  const numbers = 'WITH RECURSIVE numbers (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 3000)';
  // Times only the deletion of the work. The 3000 comments are inserted directly, and deleting
  // each of them fires the trigger that looks for its unread notices.
  const timeDeleting = () => {
    const id = publishAs(running, me);
    db.prepare(
      `${numbers} INSERT INTO comments (worksId, userId, content, createdAt) SELECT ?, 2, '好', 1 FROM numbers`,
    ).run(id);
    const start = performance.now();
    db.prepare('DELETE FROM works WHERE id = ?').run(id);
    return performance.now() - start;
  };
  const usual = timeDeleting();
  // These rows name work 1 and no comment, so the deletion leaves them alone and they only make
  // the table large. Without an index, 3000 comments times 3000 notices would mean 9 million row
  // visits.
  db.exec(`${numbers} INSERT INTO unreadNotices SELECT 1, 'works-like', n, 2, '{"works":{"id":1}}' FROM numbers`);
  // The limit scales with the machine's own speed: if the first run takes 20 ms, the second may
  // take 200. The fixed 100 ms keeps a very short first run from making the test fail by chance.
  expect(timeDeleting()).toBeLessThan(5 * usual + 100);
});
