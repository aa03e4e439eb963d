/** Donations to the app, tips for authors, and the wallet that receives the tips. */
import type { DonateRecord } from '@/api/payments';

import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page } from '../../input';
import { serveCashier } from './cashier';
import { inYuan } from './money';
import { donate, readResult, tip } from './orders';
import { addSamplePayments } from './samples';
import { donorsByIndex, donorsByTime, entriesOutlive, paymentTables } from './tables';
import { balanceOf, listEntries, withdraw } from './wallet';

/** Shows only three digits. With more of them, the search by mobile numbers would reveal who the donor is. */
const hide = (mobile: string | null) => (mobile ? `${mobile.slice(0, 1)}********${mobile.slice(-2)}` : '匿名');

const listDonations = ({ service: { db } }: Call, data: RequestData) =>
  sql<{ id: number; cents: number; paidAt: number; mobile: string | null }>(
    db,
    `SELECT orders.id, cents, paidAt, mobile FROM orders JOIN users ON users.id = userId WHERE orders.id IN (
       SELECT id FROM orders WHERE kind = 'donation' AND state = 'paid' AND userId IS NOT NULL
         ORDER BY paidAt DESC, id DESC LIMIT @limit OFFSET @offset
     ) ORDER BY paidAt DESC, orders.id DESC`,
  )
    .all(page(data))
    .map(({ id, cents, paidAt, mobile }): DonateRecord => ({
      id,
      create_at: paidAt,
      amount: inYuan(cents),
      user: { mobile: hide(mobile) },
    }));

function chooseBadge(data: RequestData, call: Call) {
  const isDonor = data.isDonor === true || data.isDonor === 1;
  const { changes } = sql(
    call.service.db,
    `UPDATE users SET isDonor = @isDonor WHERE id = @userId
       AND EXISTS (SELECT 1 FROM orders WHERE userId = @userId AND kind = 'donation' AND state = 'paid')`,
  ).run({ userId: call.requireUser(), isDonor: isDonor ? 1 : 0 });
  if (changes === 0) throw new Refusal('捐赠后才有勋章');
  return {};
}

export const payments: Feature = {
  name: 'payments',
  tables: [paymentTables, donorsByTime, entriesOutlive, donorsByIndex],
  samples: [addSamplePayments],
  endpoints: [
    on(api.users.donateOrder, donate),
    on(api.users.donateResult, (data, call) => readResult(data, call, 'donation')),
    on(api.users.donateList, (data, call) => ({ donates: listDonations(call, data) })),
    on(api.users.donateSettings, chooseBadge),
    on(api.users.tipOrder, tip),
    on(api.users.tipResult, (data, call) => readResult(data, call, 'tip')),
    on(api.users.walletInfo, (_data, call) => ({ balance: inYuan(balanceOf(call.service, call.requireUser())) })),
    on(api.users.walletLog, (data, call) => ({ logs: listEntries(call, data) })),
    on(api.users.walletWithdraw, withdraw),
  ],
  routes: serveCashier,
};
