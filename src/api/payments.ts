/** Donations, tips and the wallet. The service counts in cents; amounts travel in yuan. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { OfWorks } from './works';

export type PayMethod = 'alipay' | 'wechat';

export interface Consent {
  /** The user knows that an earlier payment for the same may have gone through. Without it such an order is refused. */
  isSure?: boolean;
}

interface Asking extends Consent {
  paymethod: PayMethod;
  amount: number;
}

/** What WeChat Pay is given, as the server signed it. */
export interface WeChatPayParams {
  partnerid: string;
  prepayid: string;
  noncestr: string;
  timestamp: string | number;
  package: string;
  sign: string;
}

export interface NewOrder {
  order_id: number;
  trade_no: string;
  /** For the payment kit: an order string of Alipay, or the record of WeChat Pay. */
  payment: string | WeChatPayParams;
}

export interface OrderNumbers {
  order_id: number;
  /** Absent when the payment kit has failed. */
  trade_no?: string;
}

/**
 * While an order isn't paid the answer is a refusal. It may say `isClosed`: it never will be, and `isReturned`: the
 * money went back, for the reason in `message`.
 */
export interface PaidOrder {
  order?: { order_id: number; amount: number };
}

export interface DonateRecord {
  id: number;
  /** Unix seconds. */
  create_at: number;
  amount: number;
  /** With most of the number hidden. */
  user?: { mobile?: string };
}

export interface WalletLogRecord {
  id: number;
  typeDesc: string;
  /** "failed" and "deny" are withdrawals whose money came back. */
  status: string;
  /** Why it came back. */
  reason?: string;
  /** Unix seconds. */
  create_at: number;
  /** Above zero it came in. */
  amount: number;
}

export interface Withdrawal {
  /** With two decimals. */
  amount: string;
  /** At Alipay. */
  account: string;
  /**
   * Made by the app: a withdrawal that comes again is there already. With another amount or account it is refused, and
   * the answer says `isThere`.
   */
  sendId: string;
}

export const paymentsEndpoints = ({ host }: Bases) => ({
  works: {
    tipUsers: at<OfWorks, { tipUsers?: UserRecord[] }>(`${host}works/tip-users`),
  },
  users: {
    donateOrder: at<Asking, NewOrder>(`${host}donate/order`),
    donateResult: at<OrderNumbers, PaidOrder>(`${host}donate/result`),
    donateList: at<Page, { donates?: DonateRecord[] }>(`${host}donate/list`),
    donateSettings: at<{ isDonor: boolean }, object>(`${host}donate/settings`),
    tipOrder: at<Asking & { toUserId: number; worksId: number }, NewOrder>(`${host}tip/order`),
    tipResult: at<OrderNumbers, PaidOrder>(`${host}tip/result`),
    walletInfo: at<object, { balance: number }>(`${host}users/wallets/info`),
    walletWithdraw: at<Withdrawal, object>(`${host}users/wallets/withdraw`),
    walletLog: at<Page, { logs?: WalletLogRecord[] }>(`${host}users/wallets/log`),
  },
});
