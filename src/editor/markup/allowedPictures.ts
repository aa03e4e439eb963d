/**
 * Templates come from other people, too. Their markup may show pictures of the app and of its own servers, and
 * those that the user has chosen: no other server learns who looks at a template, and no file of this phone
 * gets into a picture that is published.
 */
import { deployment } from '@/platform/deployment';
import type { MarkupNode } from '@/templates/markup/tree';
import { isPackaged } from '@/templates/pictures';

const hostOf = (address: string) => /^https?:\/\/([^/?#\\]+)/i.exec(address)?.[1].toLowerCase();

const servers = [
  'apiHost',
  'eventsHost',
  'memberHost',
  'mediaHost',
  'siteHost',
  'imageHost',
  'defaultUserAvatar',
  'starIcons',
];

const isOurs = (address: string) => servers.some((name) => hostOf(deployment.get(name)) === hostOf(address));

/** `chosen`: addresses of the user's own pictures. */
function isAllowed(address: string, chosen: unknown[]): boolean {
  if (address === '' || isPackaged(address) || chosen.includes(address)) return true;
  return hostOf(address) !== undefined && isOurs(address);
}

const pictureAttributes = ['src', 'background-image', 'mask-image'];

export function withAllowedPictures(nodes: MarkupNode[], chosen: unknown[]): MarkupNode[] {
  return nodes.map((node) => {
    if (typeof node === 'string') return node;
    const attributes = { ...node.attributes };
    for (const name of pictureAttributes.filter((each) => each in attributes)) {
      const addresses = attributes[name].split(',').map((address) => address.trim());
      if (!isAllowed(attributes[name], chosen) && !addresses.every((address) => isAllowed(address, chosen)))
        attributes[name] = '';
    }
    return { ...node, attributes, children: withAllowedPictures(node.children, chosen) };
  });
}
