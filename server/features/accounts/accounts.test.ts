/** Tests of signing in and registering, mostly attempts to get access without permission. */
import sharp from 'sharp';

import { makeNameCardId } from '@/models/nameCardId';

import type { Feature } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { cardLetters } from '../../nameCards';
import type { RunningService } from '../../service';
import { askAs, signInAs, startFresh, type TestPerson } from '../../testCaller';

// Only add the samples of the feature "accounts". Those of the other features take long.
jest.mock('..', () => {
  const { features } = jest.requireActual('..');
  return {
    features: features.map((feature: Feature) => (feature.name === 'accounts' ? feature : { ...feature, samples: [] })),
  };
});

const sent: { mobile: string; text: string }[] = [];
let time = 1_780_000_000;
let running: RunningService;

beforeAll(async () => {
  const sendSms = (mobile: string, text: string) => void sent.push({ mobile, text });
  running = await startFresh({ now: () => time, sendSms });
});
afterAll(() => running.close());

const ask = (path: string, data?: object) => askAs(running)(path, data);

let lastMobile = 13900000000;
const newMobile = () => String(++lastMobile);

async function getCode(mobile: string, path = api.sendVerify, proof = {}) {
  await ask(path, { mobile, ...proof });
  expect(sent.at(-1)!.mobile).toBe(mobile);
  return /\d{6}/.exec(sent.at(-1)!.text)![0];
}

const otherThan = (code: string) => (code === '000000' ? '111111' : '000000');

const register = async (mobile: string, account: object = {}) =>
  ask(api.register, {
    mobile,
    code: await getCode(mobile),
    username: `友${mobile.slice(-4)}`,
    password: 'old secret',
    avatar: '',
    ...account,
  });

describe('SMS codes', () => {
  test('sign a person in once', async () => {
    const mobile = '13800000004';
    const code = await getCode(mobile);
    await expect(ask(api.checkVerify, { mobile, code: otherThan(code) })).rejects.toThrow('不正确');
    const outcomes = await Promise.allSettled(Array.from({ length: 3 }, () => ask(api.checkVerify, { mobile, code })));
    expect(outcomes.filter(({ status }) => status === 'fulfilled')).toHaveLength(1);
    await expect(ask(api.checkVerify, { mobile, code })).rejects.toThrow('失效');
    // The person has signed out and wants to sign in again.
    await ask(api.checkVerify, { mobile, code: await getCode(mobile) });
  });

  test('expire after five attempts, also parallel ones, and after ten minutes', async () => {
    const mobile = newMobile();
    const code = await getCode(mobile);
    const guess = () => ask(api.checkVerify, { mobile, code: otherThan(code) });
    const guesses = await Promise.allSettled(Array.from({ length: 8 }, guess));
    expect(guesses.filter(({ reason }: any) => reason.message === '验证码不正确')).toHaveLength(5);
    await expect(ask(api.checkVerify, { mobile, code })).rejects.toThrow('失效');

    time += 61;
    const late = await getCode(mobile);
    time += 601;
    await expect(ask(api.checkVerify, { mobile, code: late })).rejects.toThrow('失效');
  });

  test('are only valid for their purpose and their mobile number', async () => {
    const stranger = newMobile();
    const code = await getCode(stranger);
    await expect(ask(api.resetpwd, { mobile: stranger, code, password: 'my secret' })).rejects.toThrow('失效');
    await expect(ask(api.checkVerify, { mobile: '13800000001', code })).rejects.toThrow('失效');
  });

  test('are limited to one per minute and ten per day, and require a CAPTCHA after the third', async () => {
    const number = newMobile();
    await getCode(number);
    await expect(ask(api.sendVerify, { mobile: number })).rejects.toMatchObject({ timeCheck: 60 });
    for (let count = 1; count < 3; count++) {
      time += 60;
      await getCode(number);
    }
    time += 60;
    await expect(ask(api.sendVerify, { mobile: number })).rejects.toMatchObject({
      message: '请先完成图形验证',
      // Older apps recognise this refusal by `needsCaptcha`.
      needsCaptcha: true,
    });

    const solve = async () => {
      const { data } = await ask(api.captcha, { mobile: number });
      expect((await sharp(Buffer.from(data, 'base64')).metadata()).format).toBe('jpeg');
      const find = running.service.db.prepare('SELECT answer FROM captchas WHERE mobile = ?').pluck();
      return { mobile: number, code: String(find.get(number)).toLowerCase() };
    };
    const right = await solve();
    for (let tries = 0; tries < 3; tries++) {
      await expect(ask(api.verifyCaptcha, { mobile: number, code: '????' })).rejects.toThrow('不正确');
    }
    await expect(ask(api.verifyCaptcha, right)).rejects.toThrow('换一张');

    const { token } = await ask(api.verifyCaptcha, await solve());
    await getCode(number, api.sendVerify, { token });
    time += 60;
    await expect(ask(api.sendVerify, { mobile: number, token })).rejects.toThrow('图形验证');

    for (let count = 4; count < 10; count++) {
      await getCode(number, api.sendVerify, await ask(api.verifyCaptcha, await solve()));
      time += 60;
    }
    await expect(ask(api.sendVerify, { mobile: number })).rejects.toThrow('明天');
  });
});

describe('new accounts', () => {
  test('need a valid code, an unused name and a valid password, and use up the code', async () => {
    const mobile = newMobile();
    const code = await getCode(mobile);
    const wish = { mobile, code, username: ' 山月 ', password: ' secret ', avatar: '' };
    expect(await ask(api.checkVerify, wish)).toEqual({});
    for (const [change, message] of [
      [{ code: otherThan(code) }, '验证码不正确'],
      [{ username: '林知夏' }, '已经有人用了'],
      // Invisible characters don't make a name different from 林知夏, which is taken.
      [{ username: '林\u200b知\u200d夏\u3164' }, '已经有人用了'],
      [{ username: '一二三四五六七八九十一二三四五六七八九十一' }, '20个字'],
      [{ username: '山' }, '2-20个字符'],
      [{ username: '山@月' }, '不包括@'],
      [{ password: '12345' }, '6-24位'],
      [{ avatar: 'bm8gcGljdHVyZQ==' }, '图片无法使用'],
    ] as const) {
      await expect(ask(api.register, { ...wish, ...change })).rejects.toThrow(message);
    }
    const { user } = await ask(api.register, wish);
    expect(user).toMatchObject({ username: '山月', mobile, chatId: expect.any(String), token: expect.any(String) });
    expect(user.avatar).toContain('user-default-avatar.png');
    await expect(ask(api.register, { ...wish, username: '山月二' })).rejects.toThrow('失效');
    await expect(ask(api.register, { ...wish, password: 'another' })).rejects.toThrow('失效');
    // The app repeats the registration because the response was lost.
    expect((await ask(api.register, wish)).user.user_id).toBe(user.user_id);
    expect((await ask(api.login, { mobile, password: 'secret' })).user.user_id).toBe(user.user_id);
  });

  test("can't be created for a number that has an account", async () => {
    const mobile = newMobile();
    await register(mobile);
    time += 60;
    await expect(register(mobile, { username: '鸠占鹊巢', password: 'thief 1' })).rejects.toThrow('已经注册过');
    await ask(api.login, { mobile, password: 'old secret' });
  });

  test('get a square avatar without the location where it was taken', async () => {
    const photo = await sharp({ create: { width: 900, height: 500, channels: 3, background: '#3d4a52' } })
      .withExif({ IFD3: { GPSLatitude: '30/1 15/1 0/1' } })
      .jpeg()
      .toBuffer();
    const { user } = await register(newMobile(), { avatar: photo.toString('base64') });
    const kept = await sharp(await running.service.files.read(new URL(user.avatar).pathname)).metadata();
    expect(kept).toMatchObject({ format: 'jpeg', width: 640, height: 640 });
    expect(kept.exif).toBeUndefined();
  });
});

describe('passwords', () => {
  test('allow ten attempts; afterwards the owner can still sign in with a code', async () => {
    const mobile = newMobile();
    await register(mobile);
    const guess = () => ask(api.login, { mobile, password: 'guess' });
    const guesses = await Promise.allSettled(Array.from({ length: 12 }, guess));
    expect(guesses.filter(({ reason }: any) => reason.message === '手机号或密码不正确')).toHaveLength(10);
    await expect(ask(api.login, { mobile, password: 'old secret' })).rejects.toThrow('15分钟');
    time += 60;
    await ask(api.checkVerify, { mobile, code: await getCode(mobile) });
    time += 900;
    await ask(api.login, { mobile, password: 'old secret' });
  });

  test('changing the password ends all sessions', async () => {
    const mobile = newMobile();
    const { user } = await register(mobile);
    const thief = askAs(running, user.user_id, user.token);
    await thief(api.profile);

    const code = await getCode(mobile, api.resetpwdSendVerify);
    await ask(api.resetpwdCheckVerify, { mobile, code });
    await expect(ask(api.resetpwd, { mobile, code, password: 'short' })).rejects.toThrow('6-24位');
    await ask(api.resetpwd, { mobile, code, password: 'new secret' });
    await expect(ask(api.resetpwd, { mobile, code, password: 'third one' })).rejects.toThrow('失效');
    await expect(thief(api.profile)).rejects.toThrow('请先登录');
    await expect(ask(api.login, { mobile, password: 'old secret' })).rejects.toThrow('不正确');
    await ask(api.login, { mobile, password: 'new secret' });
  });

  test("resetting the password doesn't reveal to others whether a number has an account", async () => {
    const mobile = newMobile();
    await expect(ask(api.resetpwdSendVerify, { mobile })).resolves.toEqual({ timeCheck: 60 });
    expect(sent.at(-1)).toEqual({ mobile, text: expect.stringContaining('还没有注册') });
    await expect(ask(api.resetpwdCheckVerify, { mobile, code: '123456' })).rejects.toThrow('不正确');
  });
});

test('users can only change their own profile, and only to valid values', async () => {
  const me = signInAs(running, 3);
  const profile = { sex: 'female', birthday: '1995-02-28', inviteCode: makeNameCardId(5, cardLetters) };
  await expect(ask(api.profileSave2, { ...profile, user_id: 3 })).rejects.toThrow('请先登录');
  for (const wrong of [
    { sex: '' },
    { birthday: '1995-02-30' },
    { birthday: '2999-01-01' },
    { inviteCode: makeNameCardId(3, cardLetters) },
  ]) {
    await expect(me.ask(api.profileSave2, { ...profile, ...wrong })).rejects.toThrow(/请/);
  }
  await me.ask(api.profileSave2, profile);
  await me.ask(api.profileSave, { username: me.username, introduction: '写字的人' });
  // Fields that aren't in the request stay unchanged.
  await me.ask(api.profileSave, { username: '写字的阿青' });
  await me.ask(api.users.tags, { tags: [{ id: 2, name: '风景', selected: true }, { name: '没有这一类' }, null] });
  expect(await me.ask(api.profile)).toMatchObject({
    user: { username: '写字的阿青', introduction: '写字的人', sex: 2, birthday: '1995-02-28', token: me.token },
    tags: ['风景'],
  });
});

test('a user with a generated name is asked for another one at each sign-in until it is chosen', async () => {
  const mobile = '13800000013';
  const enter = async () => ask(api.checkVerify, { mobile, code: await getCode(mobile) });
  const { user, requireSetUsername } = await enter();
  expect(requireSetUsername).toBe(true);
  const save = (username: string) =>
    askAs(running, user.user_id, user.token)(api.profileSave, { username, sex: 'male' });
  await save(user.username);
  await expect(save('林知夏')).rejects.toThrow('已经有人用了');
  time += 60;
  expect(await enter()).toHaveProperty('requireSetUsername');
  expect((await save('一盏茶')).user).toMatchObject({ username: '一盏茶', sex: 1, token: user.token });
  time += 60;
  expect(await enter()).not.toHaveProperty('requireSetUsername');
});

test.each([
  ['龙门 客栈', '\u2ef0门\u00a0客栈'],
  ['听雨一夜', '听雨\ufe0f\u2f00夜\u{e0101}'],
  ['听雨两夜', '听雨两夜\ufe0f\u200d'],
  ['喝咖啡☕\ufe0f', '喝咖啡☕\ufe0f'],
  // The radical was accepted when this account was created.
  ['\u2f00壶茶', '\u2f00壶茶\u200b'],
])('nobody else can take the name %j as %j, and its owner keeps it when saving the profile', async (name, wish) => {
  sql(running.service.db, 'UPDATE users SET username = ? WHERE id = 10').run(name);
  const [owner, other] = [signInAs(running, 10), signInAs(running, 9)];
  await expect(other.ask(api.profileSave, { username: wish })).rejects.toThrow('已经有人用了');
  expect((await owner.ask(api.profileSave, { username: name })).user.username).toBe(name);
});

test('an emoji in a new name keeps its variation selector', async () => {
  const { user } = await signInAs(running, 9).ask(api.profileSave, { username: '第1\ufe0f\u20e3杯☕\ufe0f\ufe0f' });
  expect(user.username).toBe('第1\ufe0f\u20e3杯☕\ufe0f');
});

describe('a session', () => {
  const isIn = ({ ask }: TestPerson) =>
    ask(api.profile).then(
      () => true,
      () => false,
    );

  test('ends when the user signs out, while sessions on other devices continue', async () => {
    const [phone, tablet] = [signInAs(running, 4), signInAs(running, 4)];
    await phone.ask(api.logout);
    expect([await isIn(phone), await isIn(tablet)]).toEqual([false, true]);
  });

  test('expires after 90 days without use', async () => {
    const [used, forgotten] = [signInAs(running, 4), signInAs(running, 4)];
    const started = time;
    time += 60 * 86400;
    expect(await isIn(used)).toBe(true);
    time += 60 * 86400;
    expect([await isIn(used), await isIn(forgotten)]).toEqual([true, false]);
    time = started;
  });
});

test("wrong passwords from unknown devices don't lock out the owner's device", async () => {
  const mobile = newMobile();
  const enter = (deviceID: string, password = 'old secret') => ask(api.login, { mobile, password, deviceID });
  await register(mobile, { deviceID: 'own phone' });
  for (let tries = 0; tries < 10; tries++) {
    await expect(enter(`robot ${tries}`, 'guess')).rejects.toThrow('不正确');
  }
  await expect(enter('robot 11')).rejects.toThrow('次数太多');
  expect((await enter('own phone')).user.mobile).toBe(mobile);
});
