/** Accounts and how their owners sign in: by mobile number with a password or a code by SMS. */
import { randomBytes, randomInt } from 'node:crypto';

import { type Call, type Feature, Refusal, type RequestData, type Service } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { text } from '../input';
import { hashSecret, isSecret } from '../passwords';
import { loginRecord } from '../people';
import { hashToken } from '../requests';
import { cities } from '../cities';
import { drawAvatar } from '../samples/avatars';
import { people } from '../samples/people';

const tables = `
  CREATE TABLE IF NOT EXISTS users (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    mobile TEXT UNIQUE,
    passwordHash TEXT,
    username TEXT NOT NULL UNIQUE,
    -- The person has yet to choose a name before the sign-in counts.
    needsUsername INTEGER NOT NULL DEFAULT 0,
    chatId TEXT NOT NULL DEFAULT '',
    avatar TEXT NOT NULL DEFAULT '',
    cover TEXT NOT NULL DEFAULT '',
    introduction TEXT NOT NULL DEFAULT '',
    sex INTEGER,
    birthday TEXT,
    -- Names of the works categories that interest this person, as a JSON list.
    interests TEXT NOT NULL DEFAULT '[]',
    invitedBy INTEGER REFERENCES users (id) ON DELETE SET NULL,
    isV INTEGER NOT NULL DEFAULT 0,
    isDonor INTEGER NOT NULL DEFAULT 0,
    isOperationAccount INTEGER NOT NULL DEFAULT 0,
    banned INTEGER NOT NULL DEFAULT 0,
    alertConfig TEXT NOT NULL DEFAULT
      '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}',
    photoViews INTEGER NOT NULL DEFAULT 10,
    photoUses INTEGER NOT NULL DEFAULT 3,
    maxVideoSeconds INTEGER NOT NULL DEFAULT 60,
    longitude REAL,
    latitude REAL,
    createdAt INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS sessions (
    tokenHash TEXT PRIMARY KEY,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS smsCodes (
    mobile TEXT NOT NULL,
    purpose TEXT NOT NULL,
    codeHash TEXT NOT NULL,
    sentAt INTEGER NOT NULL,
    tries INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (mobile, purpose)
  ) WITHOUT ROWID;`;

interface Account {
  id: number;
  passwordHash: string | null;
  needsUsername: number;
  banned: number;
}

type CodePurpose = 'sign-in' | 'new password' | 'new mobile';

const secondsBetweenCodes = 60;
const codeLifetime = 600;
const triesPerCode = 5;

/** Makes an account and answers its id. */
export function createAccount(
  { db, now }: Service,
  account: { mobile: string; username: string; passwordHash: string | null; avatar: string },
): number {
  const { lastInsertRowid } = sql(
    db,
    'INSERT INTO users (mobile, username, passwordHash, avatar, createdAt) VALUES (?, ?, ?, ?, ?)',
  ).run(account.mobile, account.username, account.passwordHash, account.avatar, now());
  const id = Number(lastInsertRowid);
  sql(db, 'UPDATE users SET chatId = ? WHERE id = ?').run(`${id}-${randomBytes(8).toString('hex')}`, id);
  return id;
}

/** Signs a person in on one more device; the answer is for that person alone. */
export function signIn(call: Call, account: Account) {
  const { db, now } = call.service;
  if (account.banned) throw new Refusal('该账号已被停用');
  const token = randomBytes(32).toString('base64url');
  sql(db, 'INSERT INTO sessions VALUES (?, ?, ?)').run(hashToken(token), account.id, now());
  return {
    user: loginRecord({ ...call, userId: account.id, token }),
    ...(account.needsUsername && { requireSetUsername: true }),
  };
}

export function readMobile(data: RequestData): string {
  const mobile = text(data.mobile);
  if (!/^\d{11}$/.test(mobile)) throw new Refusal('请输入正确的手机号码');
  return mobile;
}

const findAccount = ({ db }: Service, mobile: string) =>
  sql<Account>(db, 'SELECT id, passwordHash, needsUsername, banned FROM users WHERE mobile = ?').get(mobile);

/** Sends a code, and says in how many seconds the next one may be asked for. */
export async function sendCode(service: Service, mobile: string, purpose: CodePurpose) {
  const { db, now } = service;
  const last = sql<{ sentAt: number }>(db, 'SELECT sentAt FROM smsCodes WHERE mobile = ? AND purpose = ?');
  const wait = (last.get(mobile, purpose)?.sentAt ?? -Infinity) + secondsBetweenCodes - now();
  if (wait > 0) throw new Refusal('验证码已经发送，请稍候再试', { timeCheck: wait });
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  const codeHash = await hashSecret(code);
  sql(db, 'INSERT OR REPLACE INTO smsCodes (mobile, purpose, codeHash, sentAt) VALUES (?, ?, ?, ?)').run(
    mobile,
    purpose,
    codeHash,
    now(),
  );
  service.sendSms(mobile, `验证码 ${code}，10分钟内有效`);
  return { timeCheck: secondsBetweenCodes };
}

/** Refuses a wrong or old code. A right one stays good: the request after this one sends it again. */
export async function checkCode({ db, now }: Service, mobile: string, purpose: CodePurpose, code: string) {
  // The try is counted before the slow comparison, so that many at once get no more than the few allowed.
  const kept = sql<{ codeHash: string }>(
    db,
    `UPDATE smsCodes SET tries = tries + 1
     WHERE mobile = ? AND purpose = ? AND tries < ? AND sentAt > ? RETURNING codeHash`,
  ).get(mobile, purpose, triesPerCode, now() - codeLifetime);
  if (!kept) throw new Refusal('验证码已失效，请重新获取');
  if (!(await isSecret(code, kept.codeHash))) throw new Refusal('验证码不正确');
  sql(db, 'UPDATE smsCodes SET tries = 0 WHERE mobile = ? AND purpose = ?').run(mobile, purpose);
}

/** The signed-in user's record at the start of the app, or why this sign-in no longer holds. */
function refreshLogin(data: RequestData, call: Call) {
  if (call.userId) return { user: loginRecord(call) };
  const banned = sql<{ userId: number }>(
    call.service.db,
    'SELECT userId FROM sessions JOIN users ON users.id = userId WHERE tokenHash = ? AND banned = 1',
  ).get(hashToken(text(data._token)));
  if (!banned) throw new Refusal('登录已失效，请重新登录', { forceLogout: true });
  call.service.signOut(banned.userId);
  throw new Refusal('该账号已被停用', { banned: true });
}

export const accounts: Feature = {
  name: 'accounts',
  tables,
  endpoints: {
    [api.sendVerify]: (data, { service }) => sendCode(service, readMobile(data), 'sign-in'),

    async [api.checkVerify](data, call) {
      const mobile = readMobile(data);
      await checkCode(call.service, mobile, 'sign-in', text(data.code));
      const account = findAccount(call.service, mobile);
      return account ? signIn(call, account) : {};
    },

    async [api.login](data, call) {
      const account = findAccount(call.service, readMobile(data));
      const right = account?.passwordHash && (await isSecret(text(data.password), account.passwordHash));
      if (!account || !right) throw new Refusal('手机号或密码不正确');
      return signIn(call, account);
    },

    [api.getUserInfo]: refreshLogin,

    [api.profile](_data, call) {
      const id = call.requireUser();
      const { interests } = sql(call.service.db, 'SELECT interests FROM users WHERE id = ?').get(id)!;
      return { user: loginRecord(call), tags: JSON.parse(interests) };
    },
  },

  async seed(service) {
    const { db, settings, now, files } = service;
    for (const [place, person] of people.entries()) {
      const id = createAccount(service, {
        mobile: String(Number(settings.testMobile) + place),
        username: person.username,
        // Only the account for trying the app has a password; the others sign in with a code.
        passwordHash: place === 0 ? await hashSecret(settings.testPassword) : null,
        avatar: '',
      });
      const avatar = await files.save(await drawAvatar(person.look), { userId: id, scene: 'avatar' });
      const home = cities.find(({ city }) => city.startsWith(person.city))!;
      sql(
        db,
        `UPDATE users SET avatar = ?, sex = ?, introduction = ?, interests = ?, isV = ?, isDonor = ?,
           longitude = ?, latitude = ?, createdAt = ? WHERE id = ?`,
      ).run(
        avatar,
        person.sex,
        person.introduction,
        JSON.stringify(person.likes),
        person.isV ? 1 : 0,
        person.isDonor ? 1 : 0,
        home.longitude,
        home.latitude,
        now() - (400 - place * 17) * 86400,
        id,
      );
    }
  },
};
