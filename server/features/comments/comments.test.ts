import type { CommentRecord } from '@/api/comments';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { signInAs, startFresh } from '../../testCaller';

let running: RunningService;
beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

const worksOf = (userId: number) =>
  running.service.db.prepare('SELECT id FROM works WHERE userId = ? AND isPublic = 1').pluck().get(userId) as number;
const contents = (comments: CommentRecord[]) => comments.map(({ content }) => content);

test('a long thread comes part by part, and none of it is missing', async () => {
  const works_id = worksOf(2);
  const reader = signInAs(running, 3);
  const { comment: root } = await reader.ask(api.worksCommentPost, { works_id, content: '第一' });
  const texts = Array.from({ length: 45 }, (_, place) => `回复${place}`);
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

  // Whoever is told of one of them finds it first, whatever was said since.
  await reader.ask(api.worksCommentPost, { works_id, content: '最新' });
  const first = part.replyList.at(-1)!;
  const found = (await reader.ask(api.worksComment, { works_id, first: first.id })).comments;
  expect(contents(found[0].replyList).at(-1)).toBe(first.content);
  expect(contents(found).filter((content) => content === '第一')).toHaveLength(1);
});

test('of somebody they have blocked people hear and read nothing more', async () => {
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
