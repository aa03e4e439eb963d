/** The wallet: the user's income from tips, and withdrawals. */
import type { WalletLogRecord } from '@/api/payments';

import { type Call, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { page, text } from '../../input';
import { inYuan, readCents } from './money';

interface Entry {
  id: number;
  userId: number;
  cents: number;
  kind: 'tip' | 'withdrawal' | 'return';
  status: string;
  reason: string | null;
  createdAt: number;
}

const kinds: Record<Entry['kind'], string> = { tip: '作品打赏', withdrawal: '提现', return: '提现退回' };

/** The minimum withdrawal, in cents. */
export const leastWithdrawal = 1000;

export const balanceOf = ({ db }: Service, userId: number) =>
  sql<{ cents: number }>(db, 'SELECT ifnull(SUM(cents), 0) AS cents FROM walletEntries WHERE userId = ?').get(userId)!
    .cents;

export const listEntries = (call: Call, data: RequestData) =>
  sql<Entry>(
    call.service.db,
    'SELECT * FROM walletEntries WHERE userId = @userId ORDER BY id DESC LIMIT @limit OFFSET @offset',
  )
    .all({ userId: call.requireUser(), ...page(data) })
    .map(({ id, cents, kind, status, reason, createdAt }): WalletLogRecord => ({
      id,
      typeDesc: kinds[kind],
      status,
      reason: reason ?? undefined,
      create_at: createdAt,
      amount: inYuan(cents),
    }));

export function withdraw(data: RequestData, call: Call) {
  const userId = call.requireUser();
  const { db, now } = call.service;
  const cents = readCents(data.amount);
  const account = text(data.account);
  if (!cents) throw new Refusal('请输入要提现的金额');
  if (cents < leastWithdrawal) throw new Refusal('最低提现金额10元');
  if (!account || account.length > 100) throw new Refusal('请输入正确的支付宝账号');
  const sendId = text(data.sendId) || null;
  const earlier = sql<Pick<Entry, 'cents'> & { account: string; isNewest: number }>(
    db,
    `SELECT cents, account, id = (SELECT max(id) FROM walletEntries WHERE userId = @userId) AS isNewest
     FROM walletEntries WHERE userId = @userId AND sendId = @sendId`,
  ).get({ userId, sendId });
  if (earlier) {
    // The app repeats the request with the same `sendId` if the response was lost. The user may have changed the form
    // in the meantime. If there are newer wallet entries, even an unchanged request may be meant as another withdrawal.
    if (earlier.isNewest && earlier.cents === -cents && earlier.account === account) return {};
    throw new Refusal(`已申请提现${inYuan(-earlier.cents).toFixed(2)}元，请在钱包中查看`, { isThere: true });
  }
  if (cents > balanceOf(call.service, userId)) throw new Refusal('余额不足');
  sql(
    db,
    `INSERT INTO walletEntries (userId, cents, kind, account, status, sendId, createdAt) VALUES (?, ?, 'withdrawal', ?, 'review', ?, ?)`,
  ).run(userId, -cents, account, sendId, now());
  return {};
}
