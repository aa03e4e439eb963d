import { Constants } from '@/services/Constants';
import { isOwnPage } from '@/services/ownPages';

export interface PageVisitor {
  userid: number;
  token: string | null;
}

/**
 * Returns the URL that the web view loads. The URLs of the company's own pages get the signed-in user and token as
 * parameters. The pages read them from the very end of the URL, even after a fragment. Other URLs are returned
 * unchanged.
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

/**
 * Whether the web view shows the page that it started with. The page may have added a query or a fragment to its URL.
 */
export const isStartPage = (shown: string, start: string) => {
  const page = shown.split('?')[0];
  return page === start || page.split('#')[0] === start;
};
