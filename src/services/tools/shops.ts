import { deployment } from '@/platform/deployment';
import { links } from '@/platform/links';

/** A web shop whose item pages open in the shop's own app if that is installed. */
export interface OutsideShop {
  /** The host name of the shop's item pages. */
  host: string;
  /** Where the URL of an item page contains the item's id: in the query as `id`, or in the path as "/123.html". */
  id: 'query' | 'path';
  /**
   * URLs that open an item in the shop's apps, in the order in which they are tried. "{id}" is replaced by the item's
   * id.
   */
  appLinks: string[];
}

function outsideShops(): OutsideShop[] {
  return JSON.parse(deployment.get('outsideShops') || '[]');
}

function itemId(page: URL, shop: OutsideShop): string | null | undefined {
  return shop.id === 'query' ? page.searchParams.get('id') : /\/(\d+)\.html/.exec(page.pathname)?.[1];
}

/**
 * Opens the first URL that works. Phones only reveal whether an app is installed if the build lists that app, but they
 * can open any app, so the URLs are simply tried.
 */
async function openFirst([address, ...others]: string[]): Promise<void> {
  const opened = links.open(address);
  await (others.length > 0 ? opened.catch(() => openFirst(others)) : opened);
}

/** Opens the item page of a known shop, if possible in the shop's app. Ignores all other URLs. */
export async function openAppUrl(address: string): Promise<void> {
  if (!URL.canParse(address)) return;
  const page = new URL(address);
  const shop = outsideShops().find(({ host }) => host === page.hostname);
  const id = shop && itemId(page, shop);
  if (!id) return;
  const appLinks = shop.appLinks.map((link) => link.replace('{id}', encodeURIComponent(id)));
  await openFirst([...appLinks, address]);
}
