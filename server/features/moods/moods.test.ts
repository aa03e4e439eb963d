import sharp from 'sharp';

import type { NewMood } from '@/api/moods';

import type { Feature } from '../../contracts';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { sendFile, signInAs, startFresh, type TestPerson } from '../../testCaller';

// Only add the sample people and moods. The sample works take long.
jest.mock('..', () => {
  const { features } = jest.requireActual('..');
  const kept = ['accounts', 'users', 'moods'];
  return {
    features: features.map((feature: Feature) => (kept.includes(feature.name) ? feature : { ...feature, samples: [] })),
  };
});

const { moodWall } = api;

let running: RunningService;
/** The user `hidden` is verified and may write anonymously. */
let [hidden, reader, other]: TestPerson[] = [];
beforeAll(async () => {
  running = await startFresh();
  [hidden, reader, other] = [2, 3, 5].map((userId) => signInAs(running, userId));
});
afterAll(() => running.close());
afterEach(() => jest.restoreAllMocks());

async function publish(author: TestPerson, mood: Partial<NewMood> = {}): Promise<number> {
  await author.ask(moodWall.publish, { content: '下雪了', current_mood: 8, bubble: 3, is_anonymous: false, ...mood });
  return (await author.ask(moodWall.myList)).result[0].id;
}
const say = async (person: TestPerson, m_id: number, content: string, comment_id = 0) =>
  (await person.ask(moodWall.postComment, { m_id, content, comment_id })).result;
const statistics = async (person: TestPerson) => (await person.ask(moodWall.statistics)).result;

test('no response or notice reveals the author of an anonymous mood', async () => {
  const notify = jest.spyOn(running.service, 'notify');
  const id = await publish(hidden, { is_anonymous: true, content: '其实很紧张' });
  await reader.ask(moodWall.likes, { id, type: 1 });
  const question = await say(reader, id, '怎么了？');
  const answer = await say(hidden, id, '明天面试', question.id);
  await say(other, id, '加油', answer.id);

  // Blocking the author doesn't hide the anonymous mood either, because that would reveal who wrote it.
  const look = async () => ({
    wall: (await reader.ask(moodWall.list, { mode: 'latest' })).result.find((mood: any) => mood.id === id),
    info: await reader.ask(moodWall.info, { id }),
    given: (await reader.ask(moodWall.myLikes)).result.filter(({ mid }: any) => mid === id),
    comments: await reader.ask(moodWall.commentList, { id }),
  });
  const seen = await look();
  await reader.ask(api.addToBlacklist, { black_user_id: hidden.user_id });
  expect(await look()).toEqual(seen);
  await reader.ask(api.removeFromBlacklist, { black_user_id: hidden.user_id });

  expect(seen.wall).toMatchObject({ uid: 0, user_name: '', avatar: '', is_anonymous: true, likes: 1, comments: 3 });
  const thread = seen.comments.result.comment[0].replies;
  expect(thread.map((reply: any) => [reply.user_name, reply.user_id, reply.comment_user.user_name])).toEqual([
    ['匿名用户', 0, reader.username],
    [other.username, other.user_id, '匿名用户'],
  ]);
  const told = notify.mock.calls.filter(([userId]) => userId !== hidden.user_id);
  expect(told).toEqual([
    [
      reader.user_id,
      expect.objectContaining({ from: 0, message: expect.objectContaining({ subject: '回复了你的评论' }) }),
    ],
  ]);
  const avatar = running.service.person(hidden.user_id)!.avatar;
  for (const secret of [hidden.username, avatar, `"user_id":${hidden.user_id},`, `"uid":${hidden.user_id},`]) {
    expect(JSON.stringify([seen, told])).not.toContain(secret);
  }
  // The author can still see that the mood is their own, and delete it.
  expect((await hidden.ask(moodWall.info, { id })).result.uid).toBe(hidden.user_id);
});

test('a like by the author of an anonymous mood counts for everybody, but the author isn’t listed', async () => {
  const id = await publish(hidden, { is_anonymous: true });
  for (const person of [hidden, other]) await person.ask(moodWall.likes, { id, type: 1 });
  const look = async () => {
    const { likes, like } = (await reader.ask(moodWall.info, { id })).result;
    const given = await other.ask(moodWall.myLikes);
    return {
      likes,
      likers: like.map(({ uid }: any) => uid),
      given: given.result.find(({ mid }: any) => mid === id).likes,
    };
  };
  const seen = { likes: 2, likers: [other.user_id], given: 2 };
  expect(await look()).toEqual(seen);
  await reader.ask(api.addToBlacklist, { black_user_id: hidden.user_id });
  expect(await look()).toEqual(seen);
  await reader.ask(api.removeFromBlacklist, { black_user_id: hidden.user_id });
});

test('only verified users can write anonymously', async () => {
  await expect(publish(reader, { is_anonymous: true })).rejects.toThrow('需要成为大V后，才能设置匿名发布');
});

test('a like counts once, notifies the author, and is unread until the author has seen it', async () => {
  const notify = jest.spyOn(running.service, 'notify');
  const id = await publish(reader);
  const before = await statistics(reader);
  for (const type of [1, 1]) expect((await other.ask(moodWall.likes, { id, type })).result).toEqual({ likes: 1 });
  expect(notify).toHaveBeenCalledTimes(1);
  expect(notify).toHaveBeenCalledWith(
    reader.user_id,
    expect.objectContaining({ eventType: 'mood-wall-like', from: other.user_id }),
  );
  expect((await statistics(reader)).not_read_likes_count).toBe(before.not_read_likes_count + 1);

  const [newest] = (await reader.ask(moodWall.myLiked)).result;
  expect(newest).toMatchObject({ mid: id, cover_uid: other.user_id, user_name: other.username, content: '下雪了' });
  expect((await statistics(reader)).not_read_likes_count).toBe(0);
  expect((await other.ask(moodWall.likes, { id, type: 2 })).result).toEqual({ likes: 0 });
});

test('a comment is unread until the author has seen it, and is deleted with its thread', async () => {
  const id = await publish(reader);
  const first = await say(other, id, '看到了');
  await say(hidden, id, '我也是', first.id);
  const unread = async () => (await reader.ask(moodWall.myList)).result[0].not_read_comments_count;
  expect(await unread()).toBe(2);
  await other.ask(moodWall.commentList, { id });
  expect(await unread()).toBe(2);
  await reader.ask(moodWall.commentList, { id });
  expect(await unread()).toBe(0);

  await expect(hidden.ask(moodWall.deleteComment, { comment_id: first.id })).rejects.toThrow('只能删除自己的评论');
  await reader.ask(moodWall.deleteComment, { comment_id: first.id });
  expect((await reader.ask(moodWall.info, { id })).result.comments).toBe(0);
});

test("a reply below somebody else's mood appears among the comment notices, and is unread until it is seen or deleted", async () => {
  const id = await publish(hidden, { is_anonymous: true });
  const notices = async (person: TestPerson) =>
    (await person.ask(api.messages.list, { type: 'works-comment' })).messages;
  const count = async () => (await reader.ask(api.messages.getUnReadCount)).comments;
  const before = await count();
  const question = await say(reader, id, '下得大吗');
  const answer = await say(hidden, id, '很大', question.id);
  expect(await count()).toBe(before + 1);
  // Comments on the author's own mood appear on the mood wall, not among the notices.
  expect(await notices(hidden)).toEqual([]);
  expect((await notices(reader))[0]).toMatchObject({
    comment: { content: '很大' },
    mood: { id },
    from_user: { user_id: 0, username: '匿名用户' },
  });
  await reader.ask(moodWall.commentList, { id });
  expect(await count()).toBe(before);
  await hidden.ask(moodWall.deleteComment, { comment_id: answer.id });
  expect(JSON.stringify(await notices(reader))).not.toContain('很大');
});

test('a comment can consist only of pictures, if the sender has uploaded them', async () => {
  const m_id = await publish(reader);
  const bytes = await sharp({ create: { width: 30, height: 40, channels: 3, background: '#375bf5' } })
    .jpeg()
    .toBuffer();
  const { uri } = await sendFile(running, other, { bytes, scene: 'moodWallComment-1-0' });
  const comment = {
    m_id,
    content: 'attachments',
    comment_id: 0,
    attachments: [{ uri, width: 3, height: 4, type: 'image' }],
  };
  await expect(hidden.ask(moodWall.postComment, comment)).rejects.toThrow('请输入评论内容');
  const { result } = await other.ask(moodWall.postComment, comment);
  expect(result.attachments).toEqual([
    { type: 'image', uri: expect.stringContaining(uri), uri_large: uri, width: 30, height: 40 },
  ]);
});

test("users can't delete the moods of others", async () => {
  const id = await publish(reader);
  await expect(other.ask(moodWall.delete, { id })).rejects.toThrow('只能删除自己的心情');
  await reader.ask(moodWall.delete, { id });
  await expect(other.ask(moodWall.info, { id })).rejects.toThrow('这条心情已经被删除了');
});

test('the statistics count each mood once', async () => {
  const { result } = await reader.ask(moodWall.statistics, { mode: 'full' });
  const counts = result.current_mood_statistics.map(({ count }: { count: number }) => count);
  expect(counts).toHaveLength(8);
  expect(counts.reduce((sum: number, count: number) => sum + count)).toBe(result.mood_count);
  expect(result.participants).toBe(30);
});
