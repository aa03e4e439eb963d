/** Creates accounts and checks passwords. */
import { randomBytes } from 'node:crypto';

import { faultOfUsername } from '@/models/faultOfUsername';

import { type Call, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { newUsername, text, visibleName } from '../../input';
import { hashToken } from '../../requests';
import { loginRecord } from '../users/records';
import { hashSecret, isSecret } from './passwords';
import { readMobile } from './smsCodes';

export interface Account {
  id: number;
  passwordHash: string | null;
  needsUsername: number;
  banned: number;
}

/** Creates an account and returns its id. */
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

/** Creates a session for a user. The response contains the session token. */
export function signIn(call: Call, account: Account, data: RequestData) {
  const { db, now } = call.service;
  if (account.banned) throw new Refusal('该账号已被停用');
  const token = randomBytes(32).toString('base64url');
  sql(db, 'INSERT INTO sessions VALUES (?, ?, ?)').run(hashToken(token), account.id, now());
  if (deviceOf(data)) sql(db, 'INSERT OR IGNORE INTO knownDevices VALUES (?, ?)').run(account.id, deviceOf(data));
  return {
    user: loginRecord({ ...call, userId: account.id, token }),
    ...(account.needsUsername && { requireSetUsername: true }),
  };
}

/** Returns the requested user name, unless it is invalid or taken. */
export function readUsername(data: RequestData, { db }: Service): string {
  const username = newUsername(data.username);
  const fault = faultOfUsername(username);
  if (fault) throw new Refusal(fault);
  if (sql(db, 'SELECT 1 FROM users WHERE username IN (?, ?)').get(username, visibleName(data.username))) {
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

/**
 * Migration: counts failed password attempts separately for each device on which the user has signed in before.
 * Strangers can then no longer lock out the owner.
 */
export const knownDeviceTables = `
  CREATE TABLE knownDevices (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    deviceHash TEXT NOT NULL,
    PRIMARY KEY (userId, deviceHash)
  ) WITHOUT ROWID;
  DROP TABLE passwordTries;
  CREATE TABLE passwordTries (
    mobile TEXT NOT NULL,
    -- An empty string for all unknown devices together.
    deviceHash TEXT NOT NULL,
    tries INTEGER NOT NULL,
    since INTEGER NOT NULL,
    PRIMARY KEY (mobile, deviceHash)
  ) WITHOUT ROWID;`;

const triesPerPassword = 10;
const tryPeriod = 900;

/**
 * The password hash that is compared if an account doesn't exist or has no password. The response then takes equally
 * long, and doesn't reveal which numbers have accounts.
 */
const nobodysPassword = hashSecret(randomBytes(16).toString('hex'));

const deviceOf = (data: RequestData) => (text(data.deviceID) ? hashToken(text(data.deviceID)) : '');

/**
 * Returns the account with this mobile number and password. Too many wrong passwords block further attempts for 15
 * minutes.
 */
export async function openAccount(service: Service, data: RequestData): Promise<Account> {
  const { db, now } = service;
  const mobile = readMobile(data);
  const account = findAccount(service, mobile);
  const knowsDevice = sql(db, 'SELECT 1 FROM knownDevices WHERE userId = ? AND deviceHash = ?');
  const device = knowsDevice.get(account?.id, deviceOf(data)) ? deviceOf(data) : '';
  sql(db, 'DELETE FROM passwordTries WHERE since <= ?').run(now() - tryPeriod);
  // The attempt is counted before the slow comparison, so that parallel requests can't exceed the limit.
  const { tries } = sql<{ tries: number }>(
    db,
    `INSERT INTO passwordTries VALUES (?, ?, 1, ?)
     ON CONFLICT (mobile, deviceHash) DO UPDATE SET tries = tries + 1 RETURNING tries`,
  ).get(mobile, device, now())!;
  if (tries > triesPerPassword) throw new Refusal('密码错误次数太多，请15分钟后再试，或用短信验证码登录');
  const isRight = await isSecret(text(data.password), account?.passwordHash ?? (await nobodysPassword));
  if (!account?.passwordHash || !isRight) throw new Refusal('手机号或密码不正确');
  sql(db, 'DELETE FROM passwordTries WHERE mobile = ? AND deviceHash = ?').run(mobile, device);
  return account;
}

export const forgetTries = ({ db }: Service, mobile: string) =>
  sql(db, 'DELETE FROM passwordTries WHERE mobile = ?').run(mobile);
