/** SMS codes, which prove that a user owns a mobile number. */
import { randomInt } from 'node:crypto';

import { Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { text } from '../../input';
import { takeProof } from './captchas';
import { hashSecret, isSecret } from './passwords';

export const codeTables = `
  CREATE TABLE IF NOT EXISTS smsCodes (
    mobile TEXT NOT NULL,
    purpose TEXT NOT NULL,
    codeHash TEXT NOT NULL,
    sentAt INTEGER NOT NULL,
    tries INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (mobile, purpose)
  ) WITHOUT ROWID;
  -- Every SMS of the last 24 hours, to limit their number.
  CREATE TABLE IF NOT EXISTS smsSent (
    mobile TEXT NOT NULL,
    purpose TEXT NOT NULL,
    sentAt INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS smsSentByMobile ON smsSent (mobile, sentAt);`;

type CodePurpose = 'sign-in' | 'new password' | 'new number';

const day = 86400;
const secondsBetweenCodes = 60;
/** After this many codes on the same day, the user must solve a CAPTCHA for each further one. */
const codesWithoutCaptcha = 3;
const codesPerDay = 10;
const codeLifetime = 600;
const triesPerCode = 5;

export function readMobile(data: RequestData): string {
  const mobile = text(data.mobile);
  if (!/^\d{11}$/.test(mobile)) throw new Refusal('请输入正确的手机号码');
  return mobile;
}

/** Counts an SMS to this number. Throws a refusal if the limit is reached or a CAPTCHA is required. */
function countSms(service: Service, mobile: string, purpose: CodePurpose, data: RequestData) {
  const { db, now } = service;
  sql(db, 'DELETE FROM smsSent WHERE sentAt <= ?').run(now() - day);
  // A used code is deleted, so its owner can request the next one immediately.
  const { total, last } = sql<{ total: number; last: number | null }>(
    db,
    `SELECT COUNT(*) AS total, (SELECT sentAt FROM smsCodes WHERE mobile = ? AND purpose = ?) AS last
     FROM smsSent WHERE mobile = ?`,
  ).get(mobile, purpose, mobile)!;
  const wait = (last ?? -Infinity) + secondsBetweenCodes - now();
  if (wait > 0) throw new Refusal('验证码已经发送，请稍候再试', { timeCheck: wait });
  if (total >= codesPerDay) throw new Refusal('今天获取验证码的次数太多了，请明天再试');
  if (total >= codesWithoutCaptcha && !takeProof(service, mobile, text(data.token))) {
    throw new Refusal('请先完成图形验证', { needsCaptcha: true });
  }
  sql(db, 'INSERT INTO smsSent VALUES (?, ?, ?)').run(mobile, purpose, now());
}

/**
 * Sends a code to the mobile number in the request. The response says after how many seconds the user can request
 * another code.
 */
export async function sendCode(service: Service, data: RequestData, purpose: CodePurpose) {
  const { db, now } = service;
  const mobile = readMobile(data);
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  const codeHash = await hashSecret(code);
  return () => {
    countSms(service, mobile, purpose, data);
    sql(db, 'INSERT OR REPLACE INTO smsCodes (mobile, purpose, codeHash, sentAt) VALUES (?, ?, ?, ?)').run(
      mobile,
      purpose,
      codeHash,
      now(),
    );
    // A number without an account gets an SMS that says so. The response is the same for all numbers, so that others
    // can't find out who has an account.
    const isStranger = purpose === 'new password' && !sql(db, 'SELECT 1 FROM users WHERE mobile = ?').get(mobile);
    service.sendSms(mobile, isStranger ? '这个手机号还没有注册，可以直接用验证码登录' : `验证码 ${code}，10分钟内有效`);
    return { timeCheck: secondsBetweenCodes };
  };
}

/**
 * Checks a code and refuses wrong or expired ones. A correct code stays valid until `use` is called, because the next
 * request of the app sends it again.
 */
export async function checkCode({ db, now }: Service, mobile: string, purpose: CodePurpose, code: string) {
  // The attempt is counted before the slow comparison, so that parallel requests can't exceed the limit.
  const kept = sql<{ codeHash: string }>(
    db,
    `UPDATE smsCodes SET tries = tries + 1
     WHERE mobile = ? AND purpose = ? AND tries < ? AND sentAt > ? RETURNING codeHash`,
  ).get(mobile, purpose, triesPerCode, now() - codeLifetime);
  if (!kept) throw new Refusal('验证码已失效，请重新获取');
  if (!(await isSecret(code, kept.codeHash))) throw new Refusal('验证码不正确');
  sql(db, 'UPDATE smsCodes SET tries = 0 WHERE codeHash = ?').run(kept.codeHash);
  return {
    /** Deletes the code. Returns false if another request has used the code in the meantime. */
    use: () => sql(db, 'DELETE FROM smsCodes WHERE codeHash = ?').run(kept.codeHash).changes === 1,
  };
}
