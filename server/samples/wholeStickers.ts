/** The first sample works cut stickers that aren't square, and whoever made the same has such documents too. */
import type { PhotoDocument } from '@/editor/photo/document/types';

import stickers from '../../assets/service/elements/stickers.json';

const sizes = new Map(stickers.map(({ file, width, height }) => [file, { width, height }]));

/** All of a sticker, as long as the square was, about the same middle. */
export function wholeStickers(template: PhotoDocument): PhotoDocument {
  const components = template.components.map((component) => {
    const viewbox = sizes.get(/\/stickers\/([^/?]+)/.exec(component?.data?.uri ?? '')?.[1] ?? '');
    if (
      component?.type !== 'image' ||
      !viewbox ||
      !component.position ||
      component.viewbox?.width !== component.viewbox?.height
    )
      return component;
    const { style, position } = component;
    if (style.width !== style.height) return component;
    const scale = style.width / Math.max(viewbox.width, viewbox.height);
    const [width, height] = [viewbox.width * scale, viewbox.height * scale];
    const corner = { x: position.x + (style.width - width) / 2, y: position.y + (style.height - height) / 2 };
    return { ...component, viewbox, style: { ...style, width, height }, position: { ...position, ...corner } };
  });
  return { ...template, components };
}
