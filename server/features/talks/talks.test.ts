import type { PlainComment } from '@/api/comments';
import type { TalkPeriod, TalkWorks } from '@/api/talks';

import { api } from '../../endpoints';
import { everybody } from '../../samples/people';
import type { RunningService } from '../../service';
import { askAs, signInAs, startFresh, type TestPerson } from '../../testCaller';
import { sampleTalks } from './sampleTalks';

let running: RunningService;
let [author, reader]: TestPerson[] = [];
let now = Date.now() / 1000;

beforeAll(async () => {
  running = await startFresh();
  running.service.now = () => Math.floor(now);
  [author, reader] = [1, 2].map((id) => signInAs(running, id));
});
afterAll(() => running?.close());

const { vellumora } = api;
const visitor = (path: string, data?: object) => askAs(running)(path, data);
const periods = async (): Promise<TalkPeriod[]> => (await visitor(vellumora.index, { page: 1 })).result;
const works = async (id: number, type: 1 | 2, page = 1): Promise<TalkWorks[]> =>
  (await reader.ask(vellumora.works, { id, type, page })).result;
const commentsOn = async (works_id: number): Promise<PlainComment[]> =>
  (await reader.ask(vellumora.comments, { works_id, page: 1 })).result.comment;

test('every sample text has an author, and comments belong to the right text', () => {
  const names = new Set(everybody.map(({ username }) => username));
  for (const { by, texts } of sampleTalks) {
    expect(names).toContain(by);
    for (const line of texts.trim().split('\n')) expect(names).toContain(/^(?:> )?(.+?)：/.exec(line)?.[1]);
  }
});

test('there is always a picture for the current week', async () => {
  const before = await periods();
  expect(before.length).toBeGreaterThan(3);
  expect(before[0].participation_number).toBeGreaterThan(5);
  expect(await periods()).toEqual(before);
  now += 60 * 86400;
  const after = await periods();
  expect(after[0].id).toBeGreaterThan(before[0].id);
  expect(after[0].title).not.toBe(after[1].title);
  expect(after[0].participation_number).toBeGreaterThan(5);
});

test('a new text is at the top of the latest ones, only once, and increases the count', async () => {
  const [{ id, participation_number }] = await periods();
  const text = { id, content: ' 灯亮着 ', sendId: 'a' };
  const { result } = await author.ask(vellumora.postWorks, text);
  expect((await author.ask(vellumora.postWorks, text)).result.id).toBe(result.id);
  expect(result).toMatchObject({ content: '灯亮着', user_id: 1, likes: 0, comments: 0 });
  expect((await works(id, 2))[0]).toEqual(result);
  expect((await periods())[0].participation_number).toBe(participation_number + 1);

  for (const person of [author, reader]) await person.ask(vellumora.worksLikes, { works_id: result.id, type: 1 });
  expect((await works(id, 2))[0]).toMatchObject({ likes: 2, is_like: true });
  const hot = await works(id, 1);
  expect(hot.map(({ likes = 0 }) => likes)).toEqual(
    hot.map(({ likes = 0 }) => likes).sort((one, other) => other - one),
  );
});

test("the number of texts doesn't include those of blocked users", async () => {
  const [{ id, participation_number }] = await periods();
  await author.ask(vellumora.postWorks, { id, content: '窗开着' });
  const count = async () => (await reader.ask(vellumora.info, { id })).result.participation_number;
  expect(await count()).toBe(participation_number + 1);
  await reader.ask(api.addToBlacklist, { black_user_id: author.user_id });
  const pages = await Promise.all([1, 2, 3, 4].map((page) => works(id, 2, page)));
  expect(await count()).toBe(pages.flat().length);
  await reader.ask(api.removeFromBlacklist, { black_user_id: author.user_id });
});

test('the author of a text and users who get a reply are notified once, until they have read the comment or it is deleted', async () => {
  const [{ id }] = await periods();
  const { result: own } = await author.ask(vellumora.postWorks, { id, content: '门没有锁' });
  const comment = { works_id: own.id, comment_id: null, content: '那我进来了', sendId: 'b' };
  const count = async (person: TestPerson) => (await person.ask(api.messages.getUnReadCount)).comments;
  const before = await count(author);
  const { result: said } = await reader.ask(vellumora.postComment, comment);
  await reader.ask(vellumora.postComment, comment);
  expect(await count(author)).toBe(before + 1);
  const newest = async (person: TestPerson) =>
    (await person.ask(api.messages.list, { type: 'works-comment' })).messages[0];
  expect(await newest(author)).toMatchObject({
    from_user: { user_id: 2 },
    comment: { content: '那我进来了' },
    talkText: { id: own.id, isOwn: true },
  });
  await author.ask(vellumora.comments, { works_id: own.id, page: 1 });
  expect(await count(author)).toBe(before);

  await author.ask(vellumora.postComment, { works_id: own.id, comment_id: said.id, content: '茶在炉上' });
  expect(await newest(reader)).toMatchObject({
    comment: { content: '茶在炉上' },
    talkText: { id: own.id, isOwn: false },
  });
  await author.ask(vellumora.delWorks, { works_id: own.id });
  for (const person of [author, reader]) expect((await newest(person))?.talkText).toBeUndefined();
});

test('comments contain the user they reply to, and are deleted with their text', async () => {
  const [{ id }] = await periods();
  const [{ id: works_id }] = await works(id, 2);
  const say = (person: TestPerson, content: string, comment_id: number | null = null) =>
    person.ask(vellumora.postComment, { works_id, content, comment_id }).then(({ result }) => result as PlainComment);
  const first = await say(reader, '好');
  const second = await say(author, '谢谢', first.id);
  expect(second).toMatchObject({ root_id: works_id, comment_user: { user_id: 2 } });
  expect((await commentsOn(works_id)).slice(-2)).toEqual([first, second]);
  expect((await reader.ask(vellumora.commentLikes, { works_id, comment_id: second.id, type: 1 })).result).toEqual({
    likes: 1,
  });

  // A comment can't be used as a reply target below another text.
  const [, other] = await works(id, 2);
  await expect(say(reader, '好', other.id)).rejects.toThrow('该评论已被删除');
  await expect(reader.ask(vellumora.delComment, { comment_id: second.id })).rejects.toThrow('只能删除自己的内容');
  await expect(reader.ask(vellumora.delWorks, { works_id })).rejects.toThrow('只能删除自己的内容');
  await expect(visitor(vellumora.postWorks, { id, content: '好' })).rejects.toThrow('请先登录');

  await author.ask(vellumora.delWorks, { works_id });
  await expect(commentsOn(works_id)).rejects.toThrow('该内容已被删除');
  await expect(author.ask(vellumora.delComment, { comment_id: second.id })).rejects.toThrow('该内容已被删除');
});
