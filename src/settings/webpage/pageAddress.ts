import { Constants } from '@/services/Constants';
import { isOwnPage } from '@/services/ownPages';

export interface PageVisitor {
  userid: number;
  token: string | null;
}

/**
 * The address that the web view loads. Pages of our own learn who is signed in; they read it from the very
 * end, also behind a fragment. Any other address stays as it is.
 */
export function pageAddress(url: string, { userid, token }: PageVisitor, isPro: boolean, now = Date.now()): string {
  if (!isOwnPage(url)) return url;
  const fields = [
    `userid=${userid}`,
    `user_id=${userid}`,
    `token=${token}`,
    'from=app',
    `v=${Constants.bundle_version}`,
    ...(isPro ? ['ispro=true'] : []),
    `i=${now}`,
  ];
  return `${url}${url.includes('?') ? '&' : '?'}${fields.join('&')}`;
}

/** Without what stands behind "?" or "#": the two forms in which a start page comes back. */
export const isStartPage = (shown: string, start: string) => {
  const page = shown.split('?')[0];
  return page === start || page.split('#')[0] === start;
};
