/** Accounts, and how users sign in: with their mobile number, and a password or a code sent by SMS. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { releasesFiles } from '../../files';
import { newUsername, pictureLimits, text } from '../../input';
import { hashToken } from '../../requests';
import { loginRecord } from '../users/records';
import { defaultAvatar, prepareAvatar } from './avatars';
import { captchaTables, makeCaptcha, readCaptcha } from './captchas';
import { hashSecret } from './passwords';
import { addPeople } from './samples';
import { proveOwner } from './security';
import {
  createAccount,
  findAccount,
  forgetTries,
  knownDeviceTables,
  openAccount,
  passwordTryTables,
  readNewPassword,
  readUsername,
  signIn,
} from './signIn';
import { checkCode, codeTables, readMobile, sendCode } from './smsCodes';

const tables = `
  CREATE TABLE IF NOT EXISTS users (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    mobile TEXT UNIQUE,
    passwordHash TEXT,
    username TEXT NOT NULL UNIQUE,
    -- 1 if the user has a generated name and must choose another one at the next sign-in.
    needsUsername INTEGER NOT NULL DEFAULT 0,
    chatId TEXT NOT NULL DEFAULT '',
    avatar TEXT NOT NULL DEFAULT '',
    cover TEXT NOT NULL DEFAULT '',
    introduction TEXT NOT NULL DEFAULT '',
    sex INTEGER,
    birthday TEXT,
    -- The names of the user's favourite categories of works, as a JSON list.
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
  ${codeTables}
  ${captchaTables}
  ${passwordTryTables}`;

const codeIsUsed = () => new Refusal('验证码已失效，请重新获取');

/**
 * Signs in the owner of a mobile number with a code. If the number has no account yet, the code stays valid, because
 * the app sends it again with `register`.
 */
async function signInByCode(data: RequestData, call: Call) {
  const mobile = readMobile(data);
  const code = await checkCode(call.service, mobile, 'sign-in', text(data.code));
  const account = findAccount(call.service, mobile);
  return () => {
    if (!account) return {};
    if (!code.use()) throw codeIsUsed();
    return signIn(call, account, data);
  };
}

/**
 * Returns the account that the same registration has already created. The app repeats the request if the response was
 * lost.
 */
async function findRegistered(data: RequestData, { service }: Call) {
  const account = await openAccount(service, data);
  return service.person(account.id)!.username === newUsername(data.username) ? account : undefined;
}

async function register(data: RequestData, call: Call) {
  const { service } = call;
  const mobile = readMobile(data);
  const code = await checkCode(service, mobile, 'sign-in', text(data.code)).catch((failure: Error) => failure);
  if (code instanceof Error) {
    const account = await findRegistered(data, call).catch(() => undefined);
    if (!account) throw code;
    return () => signIn(call, account, data);
  }
  const passwordHash = await hashSecret(readNewPassword(data));
  const chosen = text(data.avatar);
  const changeAvatar = chosen ? await prepareAvatar(service, chosen) : undefined;

  return () => {
    if (findAccount(service, mobile)) throw new Refusal('这个手机号已经注册过了，请直接登录');
    const username = readUsername(data, service);
    if (!code.use()) throw codeIsUsed();
    const id = createAccount(service, { mobile, username, passwordHash, avatar: defaultAvatar });
    changeAvatar?.(id);
    return signIn(call, findAccount(service, mobile)!, data);
  };
}

/** Sets a new password and ends all sessions: somebody else may have signed in with the old one. */
async function resetPassword(data: RequestData, { service }: Call) {
  const mobile = readMobile(data);
  const code = await checkCode(service, mobile, 'new password', text(data.code));
  const passwordHash = await hashSecret(readNewPassword(data));
  return () => {
    const account = findAccount(service, mobile);
    if (!account || !code.use()) throw codeIsUsed();
    sql(service.db, 'UPDATE users SET passwordHash = ? WHERE id = ?').run(passwordHash, account.id);
    service.signOut(account.id);
    forgetTries(service, mobile);
    return {};
  };
}

const shareApp = ({ address }: Call) => ({
  subject: 'Quillet：一张图，一句话',
  description: '把喜欢的诗句写在照片上，分享给懂的人。',
  url: address('/pages/introduction.html'),
  image: address('/pages/share-thumbnail.png'),
  shareTips: '把 Quillet 推荐给朋友',
});

/** Returns the signed-in user's record when the app starts, or refuses with the reason why the session has ended. */
async function refreshLogin(data: RequestData, call: Call) {
  if (call.userId) return () => ({ user: loginRecord(call), shareAppInfo: shareApp(call) });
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
  tables: [
    tables,
    "INSERT OR IGNORE INTO fileUses SELECT avatar, 'users', id, 1 FROM users WHERE avatar LIKE '/uploads/%';" +
      releasesFiles('users'),
    // Existing sessions count as used today. They expire 90 days after their last use.
    'ALTER TABLE sessions RENAME COLUMN createdAt TO usedAt; UPDATE sessions SET usedAt = unixepoch();' +
      knownDeviceTables,
    // Without these indexes, deleting an account scans the whole tables.
    `CREATE INDEX usersByInviter ON users (invitedBy) WHERE invitedBy IS NOT NULL;
     CREATE INDEX sessionsByUser ON sessions (userId);`,
  ],
  endpoints: [
    on(api.sendVerify, (data, { service }) => sendCode(service, data, 'sign-in')),
    /**
     * Signs the user in with a code. If `type` is "cancel-account", it verifies instead that the user who wants to
     * close an account is its owner.
     */
    on(api.checkVerify, (data, call) =>
      data.type === 'cancel-account' ? proveOwner(data, call) : signInByCode(data, call),
    ),
    on(api.register, register, pictureLimits),

    on(api.login, async (data, call) => {
      const account = await openAccount(call.service, data);
      return () => signIn(call, account, data);
    }),

    on(api.logout, (_data, { service, userId, token }) => {
      if (userId) service.signOut(userId, token);
      return {};
    }),

    on(api.resetpwdSendVerify, (data, { service }) => sendCode(service, data, 'new password')),
    on(api.resetpwdCheckVerify, async (data, { service }) => {
      await checkCode(service, readMobile(data), 'new password', text(data.code));
      return () => ({});
    }),
    on(api.resetpwd, resetPassword),

    on(api.captcha, async (data, { service }) => {
      const picture = await makeCaptcha(service, readMobile(data));
      return () => ({ data: picture.toString('base64') });
    }),
    on(api.verifyCaptcha, async (data, { service }) => {
      const token = readCaptcha(service, readMobile(data), text(data.code));
      return () => ({ token });
    }),

    on(api.getUserInfo, refreshLogin),
  ],

  samples: [addPeople],
};
