/** Accounts: making one, signing in to it, and its password. */
import { randomBytes } from 'node:crypto';

import { type Call, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { text, visibleName } from '../../input';
import { hashSecret, isSecret } from './passwords';
import { loginRecord } from '../users/records';
import { hashToken } from '../../requests';

interface Account {
  id: number;
  passwordHash: string | null;
  needsUsername: number;
  banned: number;
}

/** Makes an account and answers its id. */
export function createAccount(
  { db, now }: Service,
  account: { mobile: string | null; username: string; passwordHash: string | null; avatar: string },
): number {
  const { lastInsertRowid } = sql(
    db,
    'INSERT INTO users (mobile, username, passwordHash, avatar, createdAt) VALUES (?, ?, ?, ?, ?)',
  ).run(account.mobile, account.username, account.passwordHash, account.avatar, now());
  const id = Number(lastInsertRowid);
  sql(db, 'UPDATE users SET chatId = ? WHERE id = ?').run(`${id}-${randomBytes(8).toString('hex')}`, id);
  return id;
}

export const findAccount = ({ db }: Service, mobile: string) =>
  sql<Account>(db, 'SELECT id, passwordHash, needsUsername, banned FROM users WHERE mobile = ?').get(mobile);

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

/** A name that the person may take; of other people's names none twice. */
export function readUsername(data: RequestData, { db }: Service, most = 12): string {
  const username = visibleName(data.username);
  if (!username) throw new Refusal('请输入昵称');
  if (username.length > most) throw new Refusal(`昵称请不要超过${most}个字`);
  if (sql(db, 'SELECT 1 FROM users WHERE username = ?').get(username)) {
    throw new Refusal('这个昵称已经有人用了，请换一个');
  }
  return username;
}

export function readNewPassword(data: RequestData): string {
  const password = text(data.password);
  if (password.length < 6 || password.length > 24) throw new Refusal('密码请设置6-24位的英文字母和数字');
  return password;
}

export const passwordTryTables = `
  CREATE TABLE IF NOT EXISTS passwordTries (
    mobile TEXT PRIMARY KEY,
    tries INTEGER NOT NULL,
    since INTEGER NOT NULL
  ) WITHOUT ROWID;`;

const triesPerPassword = 10;
const tryPeriod = 900;

/** Compared with for numbers without a password, so that the time of the answer doesn't tell them apart. */
const nobodysPassword = hashSecret(randomBytes(16).toString('hex'));

/** The account that this number and password open. Many wrong passwords close this way in for a while. */
export async function openAccount(service: Service, mobile: string, password: string): Promise<Account> {
  const { db, now } = service;
  sql(db, 'DELETE FROM passwordTries WHERE since <= ?').run(now() - tryPeriod);
  // Counted before the slow comparison, as the tries of a code are.
  const { tries } = sql<{ tries: number }>(
    db,
    `INSERT INTO passwordTries VALUES (?, 1, ?)
     ON CONFLICT (mobile) DO UPDATE SET tries = tries + 1 RETURNING tries`,
  ).get(mobile, now())!;
  if (tries > triesPerPassword) throw new Refusal('密码错误次数太多，请15分钟后再试，或用短信验证码登录');
  const account = findAccount(service, mobile);
  const isRight = await isSecret(password, account?.passwordHash ?? (await nobodysPassword));
  if (!account?.passwordHash || !isRight) throw new Refusal('手机号或密码不正确');
  forgetTries(service, mobile);
  return account;
}

export const forgetTries = ({ db }: Service, mobile: string) =>
  sql(db, 'DELETE FROM passwordTries WHERE mobile = ?').run(mobile);
