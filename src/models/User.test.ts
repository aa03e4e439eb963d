import type { LoginRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { keyValue } from '@/platform/keyValue';
import { turnsEnded } from '@/platform/promises';
import { secrets } from '@/platform/secrets';
import { IMClient } from '@/services/chat/IMClient';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { AppStore } from '@/store/AppStore';

import { ownChanges } from './ownChanges';
import { User } from './User';
import { Works } from './Works';

/** Asynchronous storage, as slow as a phone's. */
function mockStore() {
  const kept = new Map<string, string>();
  const later = () => new Promise((resolve) => setTimeout(resolve, 1));
  return {
    kept,
    getItem: jest.fn((key: string) => later().then(() => kept.get(key) ?? null)),
    setItem: jest.fn((key: string, text: string) => later().then(() => void kept.set(key, text))),
    setNow: (key: string, text: string) => void kept.set(key, text),
    removeItem: jest.fn((key: string) => later().then(() => void kept.delete(key))),
  };
}
jest.mock('@/platform/keyValue', () => ({ keyValue: mockStore() }));
jest.mock('@/platform/secrets', () => ({ secrets: mockStore() }));
const records = (keyValue as unknown as ReturnType<typeof mockStore>).kept;
const tokens = (secrets as unknown as ReturnType<typeof mockStore>).kept;

jest.mock('@/services/chat/IMClient', () => ({
  IMClient: jest.fn(() => ({ login: jest.fn(async () => 'OK'), logout: jest.fn() })),
}));

const recordKey = 'settings-@quilletapp:login';
const qinghe = { user_id: 7, username: '清和', avatar: 'a.png', chatId: '7-x', token: 'token-of-7' } as LoginRecord;
const wangshu = { user_id: 8, username: '望舒', avatar: 'b.png', chatId: '8-y', token: 'token-of-8' } as LoginRecord;

let user: User;
const events: unknown[][] = [];
EventEmitter.addListener('user-login', (record) => events.push(['user-login', record]));
EventEmitter.addListener('user-logout', () => events.push(['user-logout']));

/** Simulates a restart of the app on the same phone. */
const restarted = () => new User();
/** Waits until all pending writes have finished. */
const settle = () =>
  restarted()
    .checkLogin()
    .catch(() => null);

/** Holds requests back until the test responds to them. */
function holdAnswers() {
  const waiting: { success: (reply: any) => void; error?: (failure: any) => void }[] = [];
  jest.spyOn(Tools, 'post').mockImplementation((request) => void waiting.push(request));
  return waiting;
}

/** Creates a new token for each test, because tokens of ended sessions are never accepted again. */
let signIns = 0;
const fresh = (record: LoginRecord): LoginRecord => ({ ...record, token: `${record.token}-${++signIns}` });

beforeEach(async () => {
  globalThis.post = jest.fn(async (): Promise<any> => ({}));
  await settle();
  records.clear();
  tokens.clear();
  jest.mocked(IMClient).mockClear();
  globalThis.IMClient = new IMClient();
  globalThis.User = user = new User();
  events.splice(0);
});

describe('the signed-in state', () => {
  test('is restored after a restart, and only the secure storage contains the token', async () => {
    const record = fresh(qinghe);
    user.saveToken(record, 'login');
    expect(await restarted().checkLogin()).toEqual(record);
    expect(records.get(recordKey)).toContain('清和');
    expect([...records.values()].join()).not.toContain(record.token);
    expect([...tokens.values()].join()).toContain(record.token);

    const next = restarted();
    await next.checkLogin();
    expect(next).toMatchObject({ isLogin: true, token: record.token, userid: 7, user_id: 7, allowMaxVideoLength: 60 });
  });

  test.each(['', { user_id: 8 }])('does not overwrite the record %j that another tab has stored', async (other) => {
    const record = fresh(qinghe);
    user.saveToken(record, 'login');
    await settle();
    records.set(recordKey, JSON.stringify({ content: other }));
    user.saveToken({ ...record, username: '新名' });
    await settle();
    expect(JSON.parse(records.get(recordKey)!).content).toEqual(other);
  });

  test('is read from the record of an earlier version, whose token moves to the secure storage', async () => {
    const record = { ...fresh(qinghe), user_id: undefined, userid: 7 };
    records.set(recordKey, JSON.stringify({ create_at: 1, content: record }));
    jest.mocked(secrets.setItem).mockRejectedValueOnce(new Error('locked'));
    expect(await restarted().checkLogin()).toMatchObject({ token: record.token });
    await user.checkLogin();
    expect(user).toMatchObject({ isLogin: true, token: record.token, userid: 7, user_id: 7 });
    expect([...records.values()].join()).not.toContain(record.token);
    expect(await restarted().checkLogin()).toMatchObject({ token: record.token });
  });

  test('never combines the record of one user with the token of another', async () => {
    user.saveToken(fresh(qinghe), 'login');
    await settle();
    jest.mocked(secrets.setItem).mockRejectedValueOnce(new Error('locked'));
    user.saveToken(fresh(wangshu), 'login');
    await expect(restarted().checkLogin()).rejects.toThrow('Not Login');
  });

  test('ends with a sign-out, also after a restart', async () => {
    const record = { ...fresh(qinghe), alertConfig: { alert_like: true }, blacklists: [3] } as unknown as LoginRecord;
    user.saveToken(record, 'login');
    user.saveToken(record);
    user.logout();
    expect(user).toMatchObject({ isLogin: false, token: null, alertConfig: null, blacklists: [], avatar: '' });
    expect(user).toMatchObject({ user_id: 7, username: '清和' });
    await expect(restarted().checkLogin()).rejects.toThrow('Not Login');
    expect(tokens.size).toBe(0);
  });

  test.each([
    ['record', [keyValue.setItem, secrets.removeItem]],
    ['token', [secrets.removeItem]],
  ])('ends with a sign-out even if the app is closed before the %s is removed', async (_part, unfinished) => {
    user.saveToken(fresh(qinghe), 'login');
    await settle();
    const repairs = (unfinished as jest.Mock[]).map((change) => {
      const usual = change.getMockImplementation();
      change.mockRejectedValue(new Error('closed'));
      return () => change.mockImplementation(usual);
    });
    user.logout();
    await turnsEnded();
    repairs.forEach((repair) => repair());
    await expect(restarted().checkLogin()).rejects.toThrow('Not Login');
    expect(tokens.size).toBe(0);
  });

  test("shows a new name with the user's own works", () => {
    user.saveToken(fresh(qinghe), 'login');
    for (const id of [7, 8])
      Works.setWorksList({ id, user: { user_id: id, username: '旧名', isV: true } } as WorksRecord);
    user.saveToken({ ...qinghe, username: '新名' });
    expect([7, 8].map((id) => Works.getWorksItem(id)!.user)).toMatchObject([
      { username: '新名', isV: true },
      { username: '旧名' },
    ]);
    Works.clearWorksList();
  });

  test("removes the works of a newly blocked user from the lists, and others' reposts of them", () => {
    user.userid = 8;
    const works = [
      [1, 5],
      [2, 6],
      [3, 5],
    ].map(([id, user_id]) => ({ id, user: { user_id } }) as WorksRecord);
    const repost = (id: number, user_id: number) => ({ id, user: { user_id }, forwardWorks: works[0] });
    for (const each of [...works, repost(4, 7), repost(5, 8)]) Works.setWorksList(each as WorksRecord);
    user.blacklists = [6];
    const onDeleted = jest.fn();
    EventEmitter.addListener('works-deleted', onDeleted);
    user.setBlacklists([5, 6]);
    user.setBlacklists([6]);
    EventEmitter.removeListener('works-deleted', onDeleted);
    expect(onDeleted.mock.calls).toEqual([[{ id: 1 }], [{ id: 3 }], [{ id: 4 }]]);
    Works.clearWorksList();
  });

  test('stays signed out if the user signs out while the stored record is being read', async () => {
    user.saveToken(fresh(qinghe));
    await settle();
    const next = restarted();
    const reading = next.checkLogin();
    next.logout();
    await expect(reading).rejects.toThrow('Not Login');
    expect(next.isLogin).toBe(false);
  });

  test('keeps a user who signs in while the stored record of another one is being read', async () => {
    user.saveToken(fresh(qinghe));
    await settle();
    const next = restarted();
    const reading = next.checkLogin();
    next.saveToken(fresh(wangshu), 'login');
    expect(await reading).toMatchObject({ user_id: 8 });
    expect(next.username).toBe('望舒');
  });
});

describe('a late response', () => {
  test.each(['nobody', 'somebody else'])(
    'does not sign the previous user in again when %s is signed in',
    async (who) => {
      const record = fresh(qinghe);
      user.saveToken(record, 'login');
      const requests = holdAnswers();
      const refresh = user.getUserInfo({ type: 'launchApp' });
      user.logout();
      if (who === 'somebody else') user.saveToken(fresh(wangshu), 'login');
      requests[0].success({ user: record });

      await expect(refresh).rejects.toThrow('Not Login');
      AppStore.dispatch({ type: 'saveUser', user: record });
      expect(user.isLogin).toBe(who === 'somebody else');
      expect(user.token).not.toBe(record.token);
      expect(AppStore.getState().user.user).not.toBe(record);
      expect((await settle())?.user_id).toBe(who === 'somebody else' ? 8 : undefined);
    },
  );

  test('does not restore the list of blocked users from before the request, nor do a changed switch and a restart', async () => {
    const record = { ...fresh(qinghe), blacklists: [3] };
    user.saveToken(record, 'login');
    const requests = holdAnswers();
    const refresh = user.getUserInfo({ type: 'launchApp' });
    await user.block(3, false);
    requests[0].success({ user: record });
    // The app stores the response at its start a second time.
    AppStore.dispatch({ type: 'saveUser', user: await refresh });
    expect(user.blacklists).toEqual([]);

    // From here on, no response from before the change is expected any more.
    ownChanges.clear();
    const alertConfig = { alert_like: false } as LoginRecord['alertConfig'];
    user.change({ alertConfig });
    expect(user).toMatchObject({ blacklists: [], alertConfig });
    expect(await restarted().checkLogin()).toMatchObject({ blacklists: [], alertConfig });
  });

  test('does not tell the new user that the previous one is banned', async () => {
    user.saveToken(fresh(qinghe), 'login');
    const requests = holdAnswers();
    const refresh = user.getUserInfo();
    user.saveToken(fresh(wangshu), 'login');
    requests[0].error!({ banned: true });
    await expect(refresh).rejects.not.toHaveProperty('banned');
  });

  test('does not restore the token from before a change of password', () => {
    const before = fresh(qinghe);
    const after = fresh(qinghe);
    user.saveToken(before, 'login');
    expect(user.saveToken(after)).toBe(true);
    expect(user.saveToken(before)).toBe(false);
    expect(user.token).toBe(after.token);
  });

  test('of a changed password can be lost: the next attempt signs in with the new password', async () => {
    const [record, renewed] = [fresh(qinghe), fresh(qinghe)];
    user.saveToken({ ...record, mobile: '13800000007' } as LoginRecord, 'login');
    const lost = new Error('Network Error');
    let signIn = async (): Promise<object> => Promise.reject({ result: 'fail', message: '手机号或密码不正确' });
    globalThis.post = jest.fn(({ url }: { url: string }) =>
      url === API.login ? signIn() : Promise.reject(lost),
    ) as typeof post;
    const change = () => user.changePassword({ oldPassword: 'old', newPassword: 'new' });
    await expect(change()).rejects.toBe(lost);
    expect(user.token).toBe(record.token);

    signIn = async () => ({ user: renewed });
    await change();
    expect(post).toHaveBeenLastCalledWith(
      expect.objectContaining({ url: API.login, data: { mobile: '13800000007', password: 'new' } }),
    );
    expect(await restarted().checkLogin()).toMatchObject({ token: renewed.token });
  });

  test('does not replace the new user with the previous one, even if it contains a new token', () => {
    user.saveToken(fresh(wangshu), 'login');
    expect(user.saveToken(fresh(qinghe))).toBe(false);
    expect(user.username).toBe('望舒');
  });
});

test('a refused request for the profile rejects with the reason', async () => {
  user.saveToken(fresh(qinghe));
  const requests = holdAnswers();
  const refresh = user.getUserInfo({ type: 'launchApp' });
  expect(requests[0]).toMatchObject({ url: API.getUserInfo, data: { type: 'launchApp' }, alertOnError: false });
  requests[0].error!({ banned: true });
  await expect(refresh).rejects.toEqual({ banned: true });
});

test('a sign-in reconnects the chat and emits events, a changed record does neither', () => {
  const before = globalThis.IMClient;
  const record = fresh(qinghe);
  user.saveToken(record, 'login');
  expect(before.logout).toHaveBeenCalled();
  expect(globalThis.IMClient).not.toBe(before);
  expect(globalThis.IMClient.login).toHaveBeenCalledWith({ chatId: '7-x' });

  const opened = globalThis.IMClient;
  user.saveToken({ ...record, username: '新名' });
  expect(globalThis.IMClient).toBe(opened);
  // The user has changed in another browser tab.
  const next = fresh(wangshu);
  user.saveToken(next, 'login');
  expect(opened.logout).toHaveBeenCalled();
  expect(events).toEqual([['user-login', record], ['user-logout'], ['user-login', next]]);
  user.logout();
  expect(events.slice(3)).toEqual([['user-logout']]);
});

test('the next user sees neither the follows nor the likes of the previous one', () => {
  const works = { id: 1, digg: 5, isDigg: true, isFavorite: true, hasFollowed: true, user: { user_id: 3 } as any };
  user.saveToken(fresh(qinghe), 'login');
  Works.setWorksList(works, false, true);
  expect(User.getFollowUser(3)).toBe(true);

  user.saveToken({ ...qinghe, token: user.token! });
  expect(Works.getWorksItem(1)).toMatchObject({ isDigg: true, hasFollowed: true });

  user.logout();
  expect(User.getFollowUser(3)).toBeUndefined();
  expect(Works.getWorksItem(1)).toMatchObject({
    digg: 5,
    isDigg: undefined,
    isFavorite: undefined,
    hasFollowed: undefined,
  });

  // What the server says to a guest doesn't apply to the user who signs in afterwards.
  Works.setWorksList({ ...works, hasFollowed: false }, false, true);
  user.saveToken(fresh(wangshu), 'login');
  expect(User.getFollowUser(3)).toBeUndefined();
});

test('changed follows are announced together and once each, unchanged ones are not announced', () => {
  jest.useFakeTimers();
  const signals: number[] = [];
  const stop = AppStore.subscribe(() => signals.push(AppStore.getState().user.followUserId));
  User.setFollowUsers({ user_id: 31 }, true);
  jest.advanceTimersByTime(150);
  User.setFollowUsers({ user_id: 32 }, false);
  jest.advanceTimersByTime(199);
  expect(signals).toEqual([]);
  jest.advanceTimersByTime(1);
  User.setFollowUsers({ user_id: 32 }, false);
  User.setFollowUsers({}, true);
  jest.runAllTimers();
  expect(signals.slice(-2)).toEqual([31, 32]);
  expect(signals.filter((id) => id === 32)).toHaveLength(1);
  expect([31, 32].map(User.getFollowUser)).toEqual([true, false]);
  stop();
  jest.useRealTimers();
});

test('the records of other users become instances of User that are never signed in', async () => {
  globalThis.post = jest.fn(async (): Promise<any> => ({
    follows: [{ userid: 9, username: '听雨', token: 'x', isLogin: true }],
  }));
  const [follow] = await user.getFollows({ page: 1, user_id: 7 });
  expect(follow).toBeInstanceOf(User);
  expect(follow).toMatchObject({ user_id: 9, userid: 9, username: '听雨', token: null, isLogin: false });
  expect(await user.getFriends({})).toEqual([]);
});

test.each([
  [0, ''],
  [1, 'l1-big.png'],
  [37, 'l1-big.png'],
  [38, 'l2-big.png'],
  [107, 'l2-big.png'],
  [108, 'l3-big.png'],
])('%i stars get the icon %j', async (stars, icon) => {
  globalThis.post = jest.fn(async (): Promise<any> => ({ data: stars }));
  const { starIcon } = await user.getStars({ user_id: 7 });
  expect(starIcon.split('/').at(-1)).toBe(icon);
});
