/** Donations, tips and the wallet. */
import { at, type Bases } from './endpoint';
import type { UserRecord } from './people';
import type { OfWorks } from './works';

export const paymentsEndpoints = ({ host }: Bases) => ({
  works: {
    tipUsers: at<OfWorks, { tipUsers: UserRecord[] }>(`${host}works/tip-users`),
  },
  users: {
    donateOrder: `${host}donate/order`,
    donateResult: `${host}donate/result`,
    donateList: `${host}donate/list`,
    donateSettings: `${host}donate/settings`,
    tipOrder: `${host}tip/order`,
    tipResult: `${host}tip/result`,
    walletInfo: `${host}users/wallets/info`,
    walletWithdraw: `${host}users/wallets/withdraw`,
    walletLog: `${host}users/wallets/log`,
  },
});
