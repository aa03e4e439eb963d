import { api } from '../endpoints';
import type { RunningService } from '../service';
import { signInAs, startFresh } from '../testCaller';

let running: RunningService;
beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running?.close());

it('stores a request once that is repeated after a lost response', async () => {
  const { ask } = signInAs(running, 3);
  for (const sendId of ['a', 'a', 'b']) await ask(api.feedback, { feedback: '字能再大些吗', sendId });
  expect((await ask(api.getFeedbacks)).feedbacks).toHaveLength(2);
});
