import { api } from './endpoints';
import type { RunningService } from './service';
import { publishAs, signInAs, startFresh } from './testCaller';

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

const unseen = ' \u200b\u2060\ufeff\u200d\ufe0f\u3164\u2800 ';

it.each([
  [api.worksCommentPost, () => ({ works_id: publishAs(running, signInAs(running, 2)) }), 'content'],
  [api.moodWall.publish, () => ({ current_mood: 1 }), 'content'],
  [api.moodWall.postComment, () => ({ m_id: 1 }), 'content'],
  [api.vellumora.postWorks, () => ({ id: 1 }), 'content'],
  [api.users.createWords, () => ({}), 'content'],
  [api.feedback, () => ({}), 'feedback'],
  [api.profileSave, () => ({}), 'username'],
])('%s refuses text that consists of invisible characters', async (path, data, field) => {
  const me = signInAs(running, 3);
  await expect(me.ask(path, { ...data(), [field]: unseen })).rejects.toThrow();
  await expect(me.ask(path, { ...data(), [field]: '👩‍👧好' })).resolves.toBeDefined();
});
