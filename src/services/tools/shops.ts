import { deployment } from '@/platform/deployment';
import { links } from '@/platform/links';

/** A shop whose item pages open in its own app, when the phone has it. */
export interface OutsideShop {
  /** Host name of its item pages. */
  host: string;
  /** Where an address has the item's id: in the query as `id`, or in the path as "/123.html". */
  id: 'query' | 'path';
  /** Addresses of the item in the shop's apps, tried in this order; "{id}" stands for the id. */
  appLinks: string[];
}

function outsideShops(): OutsideShop[] {
  return JSON.parse(deployment.get('outsideShops') || '[]');
}

function itemId(page: URL, shop: OutsideShop): string | null | undefined {
  return shop.id === 'query' ? page.searchParams.get('id') : /\/(\d+)\.html/.exec(page.pathname)?.[1];
}

/** Phones tell of other apps only those that the build has named, but open them all. */
async function openFirst([address, ...others]: string[]): Promise<void> {
  const opened = links.open(address);
  await (others.length > 0 ? opened.catch(() => openFirst(others)) : opened);
}

/** Opens an item page of a known shop; any other address opens nothing. */
export async function openAppUrl(address: string): Promise<void> {
  if (!URL.canParse(address)) return;
  const page = new URL(address);
  const shop = outsideShops().find(({ host }) => host === page.hostname);
  const id = shop && itemId(page, shop);
  if (!id) return;
  const appLinks = shop.appLinks.map((link) => link.replace('{id}', encodeURIComponent(id)));
  await openFirst([...appLinks, address]);
}
