import { alerts } from './alerts';
import type { Links } from './contracts';

const webPages = ['http:', 'https:'];
const machineApps = ['mailto:', 'tel:', 'sms:'];

function schemeOf(address: string) {
  return URL.canParse(address) ? new URL(address).protocol : '';
}

/**
 * Opens web pages, mail and phone numbers. A page can't find out which apps are installed, so `canOpen` returns false
 * for the addresses of phone apps.
 */
export const links: Links = {
  canOpen: async (address) => [...webPages, ...machineApps].includes(schemeOf(address)),
  async open(address) {
    const scheme = schemeOf(address);
    if (machineApps.includes(scheme)) {
      window.location.href = address;
      return;
    }
    if (!webPages.includes(scheme)) throw new Error(`A browser can't open "${scheme}" addresses`);
    const page = window.open(address, '_blank');
    if (!page) throw new Error('The browser blocked the new page');
    page.opener = null;
  },
  /** The settings of browsers have no address, so the user is told where to find them. */
  async openSettings() {
    alerts.show('请在浏览器里允许', '点地址栏左侧的图标，打开本网站的权限设置');
    return true;
  },
};
