/**
 * Removes pictures from unknown sources from a template's markup, because templates can come from other users. Allowed
 * are pictures that are bundled with the app, pictures from the app's own servers, and those that the user has chosen.
 * Otherwise another server could track who opens a template, and a private file on the device could get into a
 * published picture.
 */
import type { MarkupNode } from '@/templates/markup/tree';
import { isOurs } from '@/templates/outsidePictures';
import { isPackaged } from '@/templates/pictures';

/** `chosen` contains the addresses of the user's own pictures. */
const isAllowed = (address: string, chosen: unknown[]) =>
  address === '' || isPackaged(address) || chosen.includes(address) || isOurs(address);

const pictureAttributes = ['src', 'background-image', 'mask-image'];

export function withAllowedPictures(nodes: MarkupNode[], chosen: unknown[]): MarkupNode[] {
  return nodes.map((node) => {
    if (typeof node === 'string') return node;
    const attributes = { ...node.attributes };
    for (const name of pictureAttributes.filter((each) => each in attributes)) {
      // `mask-image` can contain several addresses, separated by commas.
      const addresses = name === 'mask-image' ? attributes[name].split(',') : [attributes[name]];
      if (!addresses.every((address) => isAllowed(address.trim(), chosen))) attributes[name] = '';
    }
    return { ...node, attributes, children: withAllowedPictures(node.children, chosen) };
  });
}
