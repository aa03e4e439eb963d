/**
 * Signing in with an account at another company. The account is identified only by the company's signed proof, not by
 * the other fields of the request.
 */
import { randomBytes } from 'node:crypto';

import { type Call, type Feature, on, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text } from '../../input';
import { defaultAvatar } from './avatars';
import { type OutsideAccount, readProof, serveCompanies } from './otherCompanies';
import { type Account, createAccount, findAccount, readUsername, signIn } from './signIn';
import { checkCode, readMobile } from './smsCodes';

const names: Record<OutsideAccount['openid_type'], string> = {
  wechat: '微信',
  qq: 'QQ',
  weibo: '微博',
  apple: 'Apple',
};

const findOwner = ({ db }: Service, { openid_type, openid }: OutsideAccount) =>
  sql<Account>(
    db,
    `SELECT id, passwordHash, needsUsername, banned FROM outsideAccounts JOIN users ON users.id = userId
     WHERE company = ? AND openid = ?`,
  ).get(openid_type, openid);

/** Links the outside account to this user, who can sign in with it from now on. */
function link(call: Call, profile: OutsideAccount, userId: number, data: RequestData) {
  // Another request linked the account in the meantime.
  if (findOwner(call.service, profile))
    throw new Refusal(`这个${names[profile.openid_type]}账号已经绑定了，请重新登录`);
  sql(call.service.db, 'INSERT INTO outsideAccounts VALUES (?, ?, ?)').run(profile.openid_type, profile.openid, userId);
  return signIn(call, findOwner(call.service, profile)!, data);
}

/** Links the outside account to the owner of a mobile number. If the number has no account yet, one is created. */
async function bind(outside: OutsideAccount, data: RequestData, call: Call) {
  const { service } = call;
  const mobile = readMobile(data);
  const code = await checkCode(service, mobile, 'sign-in', text(data.code));
  return () => {
    if (!code.use()) throw new Refusal('验证码已失效，请重新获取');
    const owner = findAccount(service, mobile);
    if (!owner) {
      const username = readUsername(data, service);
      const userId = createAccount(service, { mobile, username, passwordHash: null, avatar: defaultAvatar });
      return { ...link(call, outside, userId, data), newUser: true };
    }
    const { username } = service.person(owner.id)!;
    return {
      ...link(call, outside, owner.id, data),
      subject: '绑定成功',
      message: `这个手机号已有账号“${username}”，以后也可以用${names[outside.openid_type]}登录。`,
    };
  };
}

function freeName(outside: OutsideAccount, service: Service): string | undefined {
  try {
    return readUsername(outside, service);
  } catch {
    return undefined;
  }
}

/**
 * Creates an account without a mobile number. If the user name is taken or invalid, the account gets a generated name,
 * and the user must choose another one at the first sign-in.
 */
function openUnbound(outside: OutsideAccount, data: RequestData, call: Call) {
  const { service } = call;
  const own = freeName(outside, service);
  const username = own ?? `用户${randomBytes(4).toString('hex')}`;
  const userId = createAccount(service, { mobile: null, username, passwordHash: null, avatar: defaultAvatar });
  if (!own) sql(service.db, 'UPDATE users SET needsUsername = 1 WHERE id = ?').run(userId);
  return { ...link(call, outside, userId, data), newUser: true };
}

async function signInFromOutside(data: RequestData, call: Call) {
  const outside = readProof(data.proof, call.service.now());
  if (!outside || outside.openid_type !== data.openid_type) throw new Refusal('授权已失效，请返回后重新登录');
  const write = await chooseAccount(outside, data, call);
  return () => ({ ...write(), profile: outside });
}

function chooseAccount(outside: OutsideAccount, data: RequestData, call: Call) {
  const owner = findOwner(call.service, outside);
  if (owner) return () => signIn(call, owner, data);
  if (data.skipBind === true && outside.openid_type === 'apple') return () => openUnbound(outside, data, call);
  return text(data.mobile) ? bind(outside, data, call) : () => ({});
}

export const outsideAccounts: Feature = {
  name: 'outsideAccounts',
  tables: [
    `CREATE TABLE outsideAccounts (
       company TEXT NOT NULL,
       openid TEXT NOT NULL,
       userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
       PRIMARY KEY (company, openid)
     ) WITHOUT ROWID;
     CREATE INDEX outsideAccountsByUser ON outsideAccounts (userId);`,
  ],
  endpoints: [on(api.loginThirdParty, signInFromOutside)],
  routes: serveCompanies,
};
