/**
 * Endpoints for donations, tips and the wallet. The service calculates in cents, but amounts in requests and responses
 * are in yuan.
 */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { OfWorks } from './works';

export type PayMethod = 'alipay' | 'wechat';

export interface Consent {
  /**
   * The user has confirmed the order although an earlier payment for the same thing may have succeeded. Without this
   * the service refuses such an order.
   */
  isSure?: boolean;
}

interface Asking extends Consent {
  paymethod: PayMethod;
  amount: number;
}

/** The parameters for WeChat Pay's SDK, signed by the server. */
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
  /** The input for the payment SDK: an order string for Alipay, or a record for WeChat Pay. */
  payment: string | WeChatPayParams;
}

export interface OrderNumbers {
  order_id: number;
  /** The id of the payment at the payment provider. Undefined if the payment SDK has failed. */
  trade_no?: string;
}

/**
 * The response for a paid order. For an unpaid order the service returns an error: `isClosed` means that it can no
 * longer be paid, `isReturned` that the money was refunded for the reason in `message`.
 */
export interface PaidOrder {
  order?: { order_id: number; amount: number };
}

export interface DonateRecord {
  id: number;
  /** The time of the donation in Unix seconds. */
  create_at: number;
  amount: number;
  /** The donor. Most digits of the mobile number are hidden. */
  user?: { mobile?: string };
}

export interface WalletLogRecord {
  id: number;
  typeDesc: string;
  /** The state of the wallet entry. "failed" and "deny" are withdrawals that were refunded. */
  status: string;
  /** The reason why a withdrawal was refunded. */
  reason?: string;
  /** The time of the wallet entry in Unix seconds. */
  create_at: number;
  /** The amount of the wallet entry in yuan, positive for incoming money. */
  amount: number;
}

export interface Withdrawal {
  /** The amount of the withdrawal in yuan, with two decimals. */
  amount: string;
  /** The name of the Alipay account that receives the withdrawal. */
  account: string;
  /**
   * Created by the app. If a withdrawal with the same id arrives again, the service doesn't carry it out twice. If its
   * amount or account differs, the service refuses it with `isThere`.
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
