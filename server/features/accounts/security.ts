/** Account security: changing the mobile number or the password, privacy settings, and closing the account. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, text } from '../../input';
import { inYuan, readCents } from '../payments/money';
import { hasTipOnItsWay } from '../payments/orders';
import { balanceOf, leastWithdrawal } from '../payments/wallet';
import { findUser, listPeople, selectPeople } from '../users/records';
import { hashSecret } from './passwords';
import { findAccount, openAccount, readNewPassword, signIn } from './signIn';
import { checkCode, readMobile, sendCode } from './smsCodes';

/**
 * Changes the user's mobile number. The code is checked first, so that only the owner of a number learns whether it has
 * an account.
 */
async function changeMobile(data: RequestData, call: Call) {
  const id = call.requireUser();
  const mobile = readMobile(data);
  const code = await checkCode(call.service, mobile, 'new number', text(data.code));
  return () => {
    if (findAccount(call.service, mobile)) throw new Refusal('这个手机号已经注册过了，请换一个');
    if (!code.use()) throw new Refusal('验证码已失效，请重新获取');
    sql(call.service.db, 'UPDATE users SET mobile = ? WHERE id = ?').run(mobile, id);
    return {};
  };
}

/** Changes the password and ends all other sessions, because somebody else may know the old password. */
async function changePassword(data: RequestData, call: Call) {
  const { mobile } = findUser(call.service, call.requireUser())!;
  const passwordHash = await hashSecret(readNewPassword({ password: data.newPassword }));
  const account = await openAccount(call.service, { ...data, mobile, password: data.oldPassword }).catch(
    (failure: Error) => {
      throw new Refusal(failure.message === '手机号或密码不正确' ? '旧密码不正确' : failure.message);
    },
  );
  return () => {
    sql(call.service.db, 'UPDATE users SET passwordHash = ? WHERE id = ?').run(passwordHash, account.id);
    call.service.signOut(account.id);
    return signIn(call, account, data);
  };
}

const readOwnMobile = (data: RequestData, call: Call) => {
  const mobile = readMobile(data);
  if (findUser(call.service, call.requireUser())!.mobile !== mobile) throw new Refusal('手机号和注册的不一致');
  return mobile;
};

/** Checks the code without using it up, because the request that closes the account needs it again. */
export async function proveOwner(data: RequestData, call: Call) {
  await checkCode(call.service, readOwnMobile(data, call), 'sign-in', text(data.code));
  return () => ({ user: signInRecord(call) });
}

const signInRecord = (call: Call) => listPeople(call, [call.userId])[0];

/** Deletes the account with everything that the user has published, written and liked. */
async function cancelAccount(data: RequestData, call: Call) {
  const { service, userId } = call;
  const code = await checkCode(service, readOwnMobile(data, call), 'sign-in', text(data.code));
  return () => {
    if (!code.use()) throw new Refusal('验证码已失效，请重新获取');
    const { db, now } = service;
    const balance = balanceOf(service, userId);
    if (balance >= leastWithdrawal) throw new Refusal(`钱包里还有${inYuan(balance)}元，请先提现，再注销账号`);
    if (hasTipOnItsWay(service, userId)) throw new Refusal('有一笔打赏正在到账，请稍后再注销账号');
    // The balance is lost with the account. Refuses if the balance has grown since the user was warned of that.
    if (data.balance !== undefined && balance > readCents(data.balance)) {
      throw new Refusal(`钱包里还有${inYuan(balance)}元，注销后无法找回`);
    }
    sql(db, 'INSERT INTO cancellations VALUES (?, ?)').run(text(data.reason), now());
    service.signOut(userId);
    sql(db, 'DELETE FROM users WHERE id = ?').run(userId);
    return {};
  };
}

const alertNames = ['alert_conversation', 'alert_comment', 'alert_like', 'alert_system', 'alert_mention'] as const;

const readConfigs = (call: Call) => {
  const { alertConfig, showsWorks } = sql<{ alertConfig: string; showsWorks: number }>(
    call.service.db,
    'SELECT alertConfig, showsWorks FROM users WHERE id = ?',
  ).get(call.requireUser())!;
  return { ...JSON.parse(alertConfig), public: showsWorks === 1 };
};

/** Saves the settings that the request contains. The others stay unchanged. */
function saveConfigs(data: RequestData, call: Call) {
  const { public: showsWorks, ...alerts } = readConfigs(call);
  for (const name of alertNames) if (typeof data[name] === 'boolean') alerts[name] = data[name];
  const isShown = typeof data.public === 'boolean' ? data.public : showsWorks;
  sql(call.service.db, 'UPDATE users SET alertConfig = ?, showsWorks = ? WHERE id = ?').run(
    JSON.stringify(alerts),
    isShown ? 1 : 0,
    call.userId,
  );
  return {};
}

export const security: Feature = {
  name: 'security',
  tables: [
    `ALTER TABLE users ADD COLUMN showsWorks INTEGER NOT NULL DEFAULT 1;
     -- Why users have closed their accounts, without their names.
     CREATE TABLE cancellations (reason TEXT NOT NULL, createdAt INTEGER NOT NULL);`,
    // Whether the user has chosen the app's Pro edition.
    'ALTER TABLE users ADD COLUMN isPro INTEGER NOT NULL DEFAULT 0',
  ],
  endpoints: [
    on(api.changeMobileSendVerify, (data, call) => {
      call.requireUser();
      return sendCode(call.service, data, 'new number');
    }),
    on(api.changeMobile, changeMobile),
    on(api.changePassword, changePassword),
    on(api.users.cancelAccount, cancelAccount),
    on(api.userConfigs, (_data, call) => ({ config: readConfigs(call) })),
    on(api.setUserConfigs, saveConfigs),
    on(api.users.switchPro, ({ isPro }, call) => {
      sql(call.service.db, 'UPDATE users SET isPro = ? WHERE id = ?').run(isPro === true ? 1 : 0, call.requireUser());
      return {};
    }),

    on(api.getBlacklist, (data, call) => {
      call.requireUser();
      const query =
        'SELECT blackUserId AS id FROM blacklists WHERE userId = @viewer ORDER BY id LIMIT @limit OFFSET @offset';
      return { blacklists: selectPeople(call, query, page(data)) };
    }),
  ],
};
