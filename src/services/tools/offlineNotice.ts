import { createElement } from 'react';

import { network } from '@/platform/network';
import { hideToast, showToast, type ToastHandle } from '../toasts';
import { OfflineRow } from './OfflineRow';

/** The notice across the top that stays for as long as the network is lost. */
export const offlineNotice = {
  /** True while the banner shows or is about to. */
  netAlerting: false,
  netInfoToast: null as ToastHandle | null,

  async showNetInfo(state?: { isConnected: boolean }): Promise<void> {
    if (!state) return;
    if (state.isConnected) return offlineNotice.hideNetInfo();
    // A report can be out of date: the network is asked before anybody is told that it's gone.
    const isConnected = await network.isConnected().catch(() => undefined);
    if (isConnected) return offlineNotice.hideNetInfo();
    if (isConnected === undefined || offlineNotice.netAlerting) return;
    offlineNotice.netAlerting = true;
    offlineNotice.netInfoToast = showToast(createElement(OfflineRow), {
      position: 0,
      duration: 1_000_000,
      opacity: 1,
      bare: true,
      onHidden: () => {
        offlineNotice.netAlerting = false;
      },
    });
  },

  hideNetInfo(): void {
    if (offlineNotice.netInfoToast !== null) hideToast(offlineNotice.netInfoToast);
    offlineNotice.netAlerting = false;
  },
};
