import type { CommentRecord } from '@/api/comments';
import type { StoredNotice } from '@/api/notices';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { signInAs, startFresh, type TestPerson } from '../../testCaller';

const { moodWall, vellumora } = api;

let running: RunningService;
beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

const worksOf = (userId: number) =>
  running.service.db.prepare('SELECT id FROM works WHERE userId = ? AND isPublic = 1').pluck().get(userId) as number;
const contents = (comments: CommentRecord[]) => comments.map(({ content }) => content);

test('a long thread is returned in parts, without missing replies', async () => {
  const works_id = worksOf(2);
  const reader = signInAs(running, 3);
  const { comment: root } = await reader.ask(api.worksCommentPost, { works_id, content: '第一' });
  const texts = Array.from({ length: 45 }, (_, index) => `回复${index}`);
  for (const content of texts) await reader.ask(api.worksCommentPost, { works_id, content, reply_id: root.id });

  const { comments } = await reader.ask(api.worksComment, { works_id });
  let part = comments[0];
  const shown = contents(part.replyList);
  expect(shown).toHaveLength(20);
  while (part.next_reply) {
    part = await reader.ask(api.works.commentReplies, { comment_id: root.id, from: part.next_reply });
    shown.push(...contents(part.replyList));
  }
  expect(shown).toEqual(texts);

  // With `first`, the comment that a notice refers to comes first, whatever comments were added since.
  await reader.ask(api.worksCommentPost, { works_id, content: '最新' });
  const first = part.replyList.at(-1)!;
  const found = (await reader.ask(api.worksComment, { works_id, first: first.id })).comments;
  expect(contents(found[0].replyList).at(-1)).toBe(first.content);
  expect(contents(found).filter((content) => content === '第一')).toHaveLength(1);
});

test('comments and notices of a blocked user are hidden', async () => {
  const works_id = worksOf(4);
  const [author, pest] = [4, 5].map((userId) => signInAs(running, userId));
  await author.ask(api.addToBlacklist, { black_user_id: pest.user_id });
  const before = await author.ask(api.messages.getUnReadCount);
  await pest.ask(api.worksCommentPost, { works_id, content: '打扰一下' });
  await pest.ask(api.worksDigg, { works_id, type: 'remove' });
  await pest.ask(api.worksDigg, { works_id, type: 'add' });

  expect(await author.ask(api.messages.getUnReadCount)).toEqual(before);
  const newestFor = async (person: typeof pest) =>
    (await person.ask(api.worksComment, { works_id })).comments[0].content;
  expect(await newestFor(pest)).toBe('打扰一下');
  expect(await newestFor(author)).not.toBe('打扰一下');
});

test("notices from before the block are hidden too, and aren't counted", async () => {
  const works_id = worksOf(6);
  const [author, pest] = [6, 7].map((userId) => signInAs(running, userId));
  await author.ask(moodWall.publish, { content: '下雪了', current_mood: 8, bubble: 3 });
  const look = async () => ({
    unread: await author.ask(api.messages.getUnReadCount),
    told: (await author.ask(api.messages.list, { type: 'works-comment' })).messages.map(({ id }: StoredNotice) => id),
    live: await author.ask(api.messages.getNotifications),
    wall: (await author.ask(moodWall.statistics)).result,
    mood: (await author.ask(moodWall.myList)).result[0],
  });
  // The sample people have already commented on each other's content, so the counts are compared with those before
  // blocking.
  const block = { black_user_id: pest.user_id };
  await author.ask(api.addToBlacklist, block);
  const before = await look();
  const { id } = before.mood;
  await author.ask(api.removeFromBlacklist, block);
  await pest.ask(api.worksCommentPost, { works_id, content: '打扰一下' });
  const { result: said } = await pest.ask(moodWall.postComment, { m_id: id, content: '又打扰一下', comment_id: 0 });
  await signInAs(running, 8).ask(moodWall.postComment, { m_id: id, content: '别理他', comment_id: said.id });
  await author.ask(moodWall.commentList, { id });
  await pest.ask(moodWall.likes, { id, type: 1 });
  expect(await look()).not.toEqual(before);
  await author.ask(api.addToBlacklist, block);
  expect(await look()).toEqual(before);
});

/** The replies to a comment, in whichever field the endpoint returns them. */
interface PlainThread {
  replyList?: object[];
  replies?: object[];
}

interface Place {
  /** Posts a comment, or a reply to the comment `answered`, and returns its id. */
  say(person: TestPerson, content: string, answered?: number): Promise<number>;
  /**
   * Returns the comments on a page and whether it is the last one. Where the service doesn't say so, the page after the
   * last one is empty. The thread of the comment `first` comes first.
   */
  read(page: number, first?: number): Promise<{ comments: (PlainThread & { content: string })[]; isEnd?: boolean }>;
  /** Returns the number of comments that the app shows. */
  count(): Promise<number>;
}

const places: Record<string, (author: TestPerson) => Promise<Place>> = {
  async work({ ask, user_id }) {
    const works_id = worksOf(user_id);
    return {
      say: async (person, content, reply_id = 0) =>
        (await person.ask(api.worksCommentPost, { works_id, content, reply_id })).comment.id,
      read: (page, first) => ask(api.worksComment, { works_id, page, first }),
      count: async () => (await ask(api.worksDetail, { works_id })).works.comments.total,
    };
  },
  async 'text of a talk'({ ask }) {
    const [{ id }] = (await ask(vellumora.index, { page: 1 })).result;
    const works_id = (await ask(vellumora.postWorks, { id, content: '门没有锁' })).result.id;
    return {
      say: async (person, content, comment_id) =>
        (await person.ask(vellumora.postComment, { works_id, content, comment_id })).result.id,
      async read(page, first) {
        const { result, noMoreData } = await ask(vellumora.comments, { works_id, page, first });
        return { comments: result.comment, isEnd: noMoreData };
      },
      count: async () => (await ask(vellumora.comments, { works_id })).result.comments,
    };
  },
  async mood({ ask }) {
    await ask(moodWall.publish, { content: '下雪了', current_mood: 8, bubble: 3 });
    const [{ id }] = (await ask(moodWall.myList)).result;
    return {
      say: async (person, content, comment_id = 0) =>
        (await person.ask(moodWall.postComment, { m_id: id, content, comment_id })).result.id,
      read: async (page, first) => ({
        comments: (await ask(moodWall.commentList, { id, page, first })).result.comment,
      }),
      count: async () => (await ask(moodWall.myList)).result[0].comments,
    };
  },
};

test.each(Object.keys(places))("comments on a %s that the viewer can't see aren't counted", async (name) => {
  const [author, pest, other] = [9, 5, 3].map((userId) => signInAs(running, userId));
  const { say, read, count } = await places[name](author);
  const seen = async () => {
    const { comments } = await read(1);
    const replies = comments.flatMap(({ replyList, replies: below = replyList }) => below ?? []);
    return { listed: comments.length + replies.length, counted: await count() };
  };
  const { counted: before } = await seen();
  const said = await say(pest, '打扰一下');
  await say(other, '别理他', said);
  await say(pest, '又打扰一下', await say(other, '真好看'));
  expect(await seen()).toEqual({ listed: before + 4, counted: before + 4 });
  await author.ask(api.addToBlacklist, { black_user_id: pest.user_id });
  const after = await seen();
  expect(after.counted).toBe(after.listed);
  expect(after.counted).toBeLessThan(before + 3);
  await author.ask(api.removeFromBlacklist, { black_user_id: pest.user_id });
});

test.each(Object.keys(places))(
  'all comments on a %s can be loaded page by page, and replies notify the user',
  async (name) => {
    const [author, reader, other] = [10, 11, 12].map((userId) => signInAs(running, userId));
    const { say, read } = await places[name](author);
    const texts = Array.from({ length: 45 }, (_, index) => `${name} ${index}`);
    let asked = 0;
    for (const content of texts) asked = await say(reader, content);
    const shown: string[] = [];
    for (let page = 1, isOver = false; !isOver; page++) {
      const { comments, isEnd = comments.length === 0 } = await read(page);
      shown.push(...comments.map(({ content }) => content));
      isOver = isEnd;
    }
    expect(shown.filter((content) => texts.includes(content)).sort()).toEqual([...texts].sort());

    const answers = ['一', '二', '三'].map((word) => `${name} ${word}`);
    for (const content of answers) await say(other, content, asked);
    const { messages } = await reader.ask(api.messages.list, { type: 'works-comment' });
    expect(messages.slice(0, 3).map(({ comment }: StoredNotice) => comment?.content)).toEqual(answers.reverse());
  },
);

test.each(Object.keys(places))(
  'a notice about a reply below a %s can open the list with this reply first',
  async (name) => {
    const [author, reader, other] = [10, 11, 12].map((userId) => signInAs(running, userId));
    const { say, read } = await places[name](author);
    const reply = await say(other, '迟到的回复', await say(reader, '早'));
    for (let count = 0; count < 25; count++) await say(reader, `${count}`);
    const { comments } = await read(1, reply);
    expect(JSON.stringify(comments[0])).toContain('迟到的回复');
    expect(JSON.stringify(comments.slice(1))).not.toContain('迟到的回复');
  },
);
