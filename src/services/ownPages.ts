/** Our own web pages. They learn who is signed in, and the app does what they ask. */
import { deployment } from '@/platform/deployment';

import { Constants } from './Constants';

const listOf = (setting: string) => deployment.get(setting).split(',').filter(Boolean);

/** The machine that the app itself runs on, or that its service does while it is being made. */
const isHere = ({ hostname, origin }: URL) =>
  ['localhost', '127.0.0.1', '[::1]'].includes(hostname) || origin === deployment.get('apiHost');

/** Takes an address or an origin. Only a safe line counts, or the one that the service itself has. */
export function isOwnPage(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const page = new URL(address);
  const isSafe = page.protocol === 'https:' || (page.protocol === 'http:' && isHere(page));
  return isSafe && !page.username && !page.password && listOf('ownPageHosts').includes(page.host);
}

/** Screens that our pages, and notices with links, may open. */
export const isAllowedPageRoute = (route: unknown) => listOf('allowedPageRoutes').includes(String(route));

const edition = Constants.isPro ? '-pro' : '';

/** The two texts that a user accepts before using the app. */
export const legalPages = {
  agreement: `${deployment.get('siteHost')}/agreement${edition}.html`,
  privacy: `${deployment.get('siteHost')}/privacy${edition}.html`,
};
