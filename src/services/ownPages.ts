/** Our own web pages. They can find out who is signed in, and call functions of the app. */
import { deployment } from '@/platform/deployment';

import { Constants } from './Constants';

const listOf = (setting: string) => deployment.get(setting).split(',').filter(Boolean);

/**
 * Returns whether a URL belongs to this computer, or to the service that the app uses. Both may use unencrypted HTTP
 * during development.
 */
const isHere = ({ hostname, origin }: URL) =>
  ['localhost', '127.0.0.1', '[::1]'].includes(hostname) || origin === deployment.get('apiHost');

/**
 * Returns whether a URL or an origin is one of our own pages. It must use HTTPS, except for pages on this computer or
 * on the service itself.
 */
export function isOwnPage(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const page = new URL(address);
  const isSafe = page.protocol === 'https:' || (page.protocol === 'http:' && isHere(page));
  return isSafe && !page.username && !page.password && listOf('ownPageHosts').includes(page.host);
}

/** Returns whether our own web pages, and notices with links, may open this screen. */
export const isAllowedPageRoute = (route: unknown) => listOf('allowedPageRoutes').includes(String(route));

const edition = Constants.isPro ? '-pro' : '';

/** The terms of service and the privacy policy, which users accept before they can use the app. */
export const legalPages = {
  agreement: `${deployment.get('siteHost')}/agreement${edition}.html`,
  privacy: `${deployment.get('siteHost')}/privacy${edition}.html`,
};
