/**
 * Templates come from other people, too. Their markup may show pictures of the app and of its own servers, and
 * those that the user has chosen: no other server learns who looks at a template, and no file of this phone
 * gets into a picture that is published.
 */
import type { MarkupNode } from '@/templates/markup/tree';
import { isOurs } from '@/templates/outsidePictures';
import { isPackaged } from '@/templates/pictures';

/** `chosen`: addresses of the user's own pictures. */
const isAllowed = (address: string, chosen: unknown[]) =>
  address === '' || isPackaged(address) || chosen.includes(address) || isOurs(address);

const pictureAttributes = ['src', 'background-image', 'mask-image'];

export function withAllowedPictures(nodes: MarkupNode[], chosen: unknown[]): MarkupNode[] {
  return nodes.map((node) => {
    if (typeof node === 'string') return node;
    const attributes = { ...node.attributes };
    for (const name of pictureAttributes.filter((each) => each in attributes)) {
      // Several masks can lie over each other.
      const addresses = name === 'mask-image' ? attributes[name].split(',') : [attributes[name]];
      if (!addresses.every((address) => isAllowed(address.trim(), chosen))) attributes[name] = '';
    }
    return { ...node, attributes, children: withAllowedPictures(node.children, chosen) };
  });
}
