import { api } from '../endpoints';
import type { RunningService } from '../service';
import { signInAs, startFresh } from '../testCaller';

const started = (Date.now() / 1000) | 0;
let time = started;
let running: RunningService;

beforeAll(async () => void (running = await startFresh({ now: () => time })));
afterAll(() => running.close());

test('a check-in counts once a day, and a missed day ends the streak', async () => {
  const { user_id: userId, ask } = signInAs(running, 5);
  running.service.db.prepare('DELETE FROM checkIns WHERE userId = ?').run(userId);
  await expect(ask(api.checkInRecord)).resolves.toEqual({ data: { sign_day: 0, this_day_sign_in: false } });
  for (const days of [0, 1, 2]) {
    time = started + days * 86400;
    await expect(ask(api.checkIn)).resolves.toEqual({ data: { sign_day: days + 1, this_day_sign_in: true } });
  }
  await expect(ask(api.checkIn)).rejects.toMatchObject({ msg: '今天已经签到过了' });
  time = started + 4 * 86400;
  await expect(ask(api.checkInRecord)).resolves.toMatchObject({ data: { sign_day: 0 } });
  await expect(ask(api.userStars, { user_id: userId })).resolves.toEqual({ data: 3 });
});
