import type { TalkSubject } from '@/api/events';

import { sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, publishAs, signInAs, startFresh, type TestPerson } from '../../testCaller';

let running: RunningService;
let [author, reader]: TestPerson[] = [];
let now = Date.now() / 1000;

beforeAll(async () => {
  running = await startFresh();
  running.service.now = () => Math.floor(now);
  [author, reader] = [1, 2].map((id) => signInAs(running, id));
});
afterAll(() => running?.close());

const list = async (): Promise<TalkSubject[]> => (await askAs(running)(api.events.topics.index, { page: 1 })).data;
const rankOf = async (person: TestPerson, topic_id: number) => {
  const { rank, scores } = await person.ask(api.topicWorksRank, { topic_id });
  return { rank, scores };
};
const changeWorks = (change: string, id: number) =>
  sql(running.service.db, `UPDATE works SET ${change} WHERE id = ?`).run(id);

test('the ranking of an event follows the likes of works with its tag, also when the works change', async () => {
  const [event] = await list();
  expect(event).toMatchObject({ is_top: 2, works_count: expect.any(Number) });
  const { scores } = await rankOf(author, event.id);

  const works_id = publishAs(running, author, { tags: [event.tops] });
  const other = publishAs(running, author);
  for (const id of [works_id, other]) await reader.ask(api.worksDigg, { works_id: id, type: 'add' });
  const { rank } = await rankOf(author, event.id);
  expect((await rankOf(author, event.id)).scores).toBe(scores + 1);
  const top = await author.ask(api.topicWorksTop, { topic_id: event.id });
  expect(top).toMatchObject({ rank, scores: scores + 1 });
  expect(top.list[rank - 1]).toMatchObject({ rank, scores: scores + 1, user: { user_id: 1 } });

  changeWorks('isPublic = 0', works_id);
  expect((await rankOf(author, event.id)).scores).toBe(scores);
  changeWorks('isPublic = 1', works_id);
  expect((await rankOf(author, event.id)).scores).toBe(scores + 1);
  await reader.ask(api.worksDigg, { works_id, type: 'remove' });
  expect((await rankOf(author, event.id)).scores).toBe(scores);
  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  sql(running.service.db, 'DELETE FROM works WHERE id = ?').run(works_id);
  expect((await rankOf(author, event.id)).scores).toBe(scores);
});

test("requests with another user's id don't reveal that user's rank", async () => {
  const [event] = await list();
  const asked = await askAs(running)(api.topicWorksRank, { topic_id: event.id, user_id: 1 });
  expect(asked).toMatchObject({ rank: 0, scores: 0 });
});

test("a database opened months later has a current event, and likes don't count for finished events", async () => {
  const [before] = await list();
  const works_id = publishAs(running, author, { tags: [before.tops] });
  const { scores } = await rankOf(author, before.id);
  now += 100 * 86400;
  // Sign in again, because the sessions have expired in the meantime.
  [author, reader] = [1, 2].map((id) => signInAs(running, id));
  const events = await list();
  const today = new Date(now * 1000);
  const isOver = ({ end_time }: TalkSubject) => new Date(`${end_time}T23:59:59`) < today;
  expect(events.map(isOver)).toEqual([...events.map(isOver)].sort((one, other) => Number(one) - Number(other)));
  expect(isOver(events[0])).toBe(false);
  expect(events.filter((event) => !isOver(event)).map(({ is_top }) => is_top)).toEqual([2, 1]);

  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  expect((await rankOf(author, before.id)).scores).toBe(scores);
});

test('the web pages of an event are public', async () => {
  const [event] = await list();
  for (const page of [event.share_url, event.explain_url, event.winning_url]) {
    const answer = await fetch(page);
    expect(answer.status).toBe(200);
    expect(await answer.text()).toContain(event.talk_subject);
  }
  expect((await fetch(new URL('999', event.share_url))).status).toBe(404);
});

test('works of an event can be sorted by popularity or by date', async () => {
  const [event] = await list();
  const fresh = publishAs(running, author, { tags: [event.tops], createdAt: 1000 });
  const ids = async (orderBy?: string) =>
    (await reader.ask(api.works.search, { tags: event.tops, type: 'tags', orderBy, page: 1 })).works.map(
      ({ id }: any) => id,
    );
  expect((await ids())[0]).toBe(fresh);
  expect((await ids('heat'))[0]).not.toBe(fresh);
});
