import { sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { signInAs, startFresh } from '../../testCaller';

let running: RunningService;

beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

test('friends are found at the end of a long address book, whose repeated numbers count once', async () => {
  const me = signInAs(running, 6);
  const friend = String(Number(running.service.settings.testMobile) + 7);
  const others = Array.from({ length: 9000 }, (_, index) => String(13900000000 + index));
  for (const added of ['15000000001', '15000000002', '15000000003']) {
    const { users } = await me.ask(api.users.searchByMobiles, { mobiles: [...others, ...others, added, friend] });
    expect(users).toMatchObject([{ user_id: 8, mobile: friend }]);
  }
});

test('users without a mobile number can find others only by name', async () => {
  const me = signInAs(running, 9);
  sql(running.service.db, 'UPDATE users SET mobile = NULL WHERE id = 9').run();
  const friend = String(Number(running.service.settings.testMobile) + 7);
  await expect(me.ask(api.users.searchByMobiles, { mobiles: [friend] })).rejects.toThrow('请先绑定手机号');
  expect((await me.ask(api.users.search, { keywords: '星野' })).users).toMatchObject([{ user_id: 11 }]);
});

test('users can be found, followed and blocked', async () => {
  const me = signInAs(running, 7);
  const { users } = await me.ask(api.users.search, { keywords: '星野', page: 1 });
  expect(users).toMatchObject([{ user_id: 11, username: '何星野' }]);
  await me.ask(api.users.unFollow, { follow_id: 8 });
  expect((await me.ask(api.users.info, { user_id: 8 })).user.hasFollowed).toBe(false);
  await me.ask(api.users.follow, { follow_id: [8, 7] });
  const { follows } = await me.ask(api.users.getFollows, { page: 1 });
  expect(follows[0]).toMatchObject({ user_id: 8, hasFollowed: true });
  const idsOf = (people: { user_id: number }[]) => people.map(({ user_id }) => user_id).sort();
  const mobiles = [String(Number(running.service.settings.testMobile) + 7)];
  expect((await me.ask(api.users.searchByMobiles, { mobiles })).users).toMatchObject([
    { user_id: 8, mobile: mobiles[0] },
  ]);
  const numbers = (from: number) => Array.from({ length: 2000 }, (_, index) => String(from + index));
  const tryOut = async () => {
    for (let from = 13900000000; ; from += 2000) await me.ask(api.users.searchByMobiles, { mobiles: numbers(from) });
  };
  await expect(tryOut()).rejects.toThrow('明天再试');
  expect((await me.ask(api.users.searchByMobiles, { mobiles })).users).toHaveLength(1);
  const { followeds } = await me.ask(api.users.getFolloweds, { page: 1 });
  const { friends } = await me.ask(api.users.getFriends);
  expect(idsOf(friends)).toEqual(idsOf(follows).filter((id) => idsOf(followeds).includes(id)));
  const near = await me.ask(api.users.search, { keywords: '', geolocation: { longitude: 91.1, latitude: 29.6 } });
  expect(near.users[0].username).toBe('周行云');

  await expect(me.ask(api.addToBlacklist, { black_user_id: 8 })).resolves.toEqual({ blacklists: [8] });
  const blocked = signInAs(running, 8);
  await expect(blocked.ask(api.users.checkBlacklist, { toUserId: 7 })).resolves.toEqual({ isBlacklist: true });
  for (const list of [api.works.works, api.followWorks]) {
    const { works } = await me.ask(list, { page: 1 });
    expect(works.filter(({ user }: any) => user?.user_id === 8)).toEqual([]);
  }
  expect(await me.ask(api.userHome, { user_id: 8 })).toMatchObject({
    works: [],
    total: 0,
    isBlacklist: true,
    user: { user_id: 8 },
  });
  const suggested = await me.ask(api.users.recommend, { nums: 50 });
  expect(idsOf(suggested.users)).not.toContain(8);
});
