import { sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';

const sent: string[] = [];
let time = 1_780_000_000;
let running: RunningService;

beforeAll(async () => {
  running = await startFresh({ now: () => time, sendSms: (_mobile, text) => void sent.push(text) });
});
afterAll(() => running.close());

const ask = (data: object) => askAs(running)(api.loginThirdParty, data);

/** Returns the signed proof that the app gets from a company when the owner of an account there agrees. */
async function agree(company: string, owner: string, username = '') {
  const query = new URLSearchParams({ account: owner.padEnd(32, '.'), username });
  const reply = await fetch(`${running.address}/other-companies/${company}/agree?${query}`, { method: 'POST' });
  return { ...(await reply.json()), openid_type: company };
}

async function getCode(mobile: string) {
  time += 61;
  await askAs(running)(api.sendVerify, { mobile });
  return /\d{6}/.exec(sent.at(-1)!)![0];
}

test('an account at another company opens only the user account that it is linked to', async () => {
  const profile = await agree('wechat', 'moon', '山月');
  const unknown = await ask(profile);
  expect(unknown).not.toHaveProperty('user');
  // Older apps fill in the registration form with this profile.
  expect(unknown.profile).toMatchObject({ openid: profile.openid, username: '山月' });

  const mobile = '13700002222';
  const wish = { ...profile, mobile, username: '山月', checkUsername: true };
  await expect(ask({ ...wish, code: '000000' })).rejects.toThrow('失效');
  const code = await getCode(mobile);
  await expect(ask({ ...wish, code, username: '林知夏' })).rejects.toThrow('已经有人用了');
  const made = await ask({ ...wish, code });
  expect(made).toMatchObject({ newUser: true, user: { username: '山月', mobile, token: expect.any(String) } });

  const again = await ask(await agree('wechat', 'moon'));
  expect(again.user.user_id).toBe(made.user.user_id);
  expect(again).not.toHaveProperty('newUser');
  for (const stranger of [await agree('wechat', 'other'), await agree('qq', 'moon')]) {
    expect(await ask({ ...stranger, openid: profile.openid })).not.toHaveProperty('user');
  }
});

test('signing in requires the signed proof of the other company', async () => {
  const profile = await agree('qq', 'moon');
  const [told, signature] = profile.proof.split('.');
  const forged = Buffer.from(JSON.stringify({ ...JSON.parse(Buffer.from(told, 'base64url').toString()), openid: 'x' }));
  for (const wrong of [
    { proof: undefined },
    { proof: 'x' },
    { proof: `${forged.toString('base64url')}.${signature}` },
    { openid_type: 'apple', skipBind: true },
  ]) {
    await expect(ask({ ...profile, ...wrong })).rejects.toThrow('授权已失效');
  }
  time += 1800;
  await expect(ask(profile)).rejects.toThrow('授权已失效');
});

test('a mobile number that has an account is linked to it, and the user is told so', async () => {
  const mobile = '13800000003';
  const profile = await agree('weibo', 'moon', '新名字');
  const answer = await ask({ ...profile, mobile, code: await getCode(mobile), username: '新名字' });
  expect(answer).toMatchObject({ user: { mobile }, message: expect.stringContaining(answer.user.username) });
  expect(answer.user.username).not.toBe('新名字');
  expect(answer).not.toHaveProperty('newUser');
});

test('linking an account to two numbers at the same time succeeds only once', async () => {
  const profile = await agree('weibo', 'twice');
  const numbers = ['13800000004', '13800000005'];
  const codes = [await getCode(numbers[0]), await getCode(numbers[1])];
  const answers = await Promise.allSettled(
    numbers.map((mobile, index) => ask({ ...profile, mobile, code: codes[index] })),
  );
  const [bound] = answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []));
  const [refused] = answers.flatMap((answer) => (answer.status === 'rejected' ? answer.reason : []));
  expect(refused.message).toBe('这个微博账号已经绑定了，请重新登录');
  expect((await ask(profile)).user.user_id).toBe(bound.user.user_id);
});

test('only Apple accounts need no mobile number; users whose name is taken must choose another one', async () => {
  expect(await ask({ ...(await agree('qq', 'cloud', '云归')), skipBind: true })).not.toHaveProperty('user');
  const own = await ask({ ...(await agree('apple', 'cloud', '云归')), skipBind: true });
  expect(own).toMatchObject({ newUser: true, user: { username: '云归' } });
  expect(own).not.toHaveProperty('requireSetUsername');
  expect(await ask({ ...(await agree('apple', 'rain', '云归')), skipBind: true })).toHaveProperty(
    'requireSetUsername',
    true,
  );

  sql(running.service.db, 'DELETE FROM users WHERE id = ?').run(own.user.user_id);
  expect(await ask(await agree('apple', 'cloud'))).not.toHaveProperty('user');
});
