/**
 * Repairs documents from the first versions of the sample works, which cropped stickers that aren't square. Works that
 * users made from these templates contain the same mistake.
 */
import type { PhotoDocument } from '@/editor/photo/document/types';

import stickers from '../../assets/service/elements/stickers.json';

const sizes = new Map(stickers.map(({ file, width, height }) => [file, { width, height }]));

/**
 * Shows each cropped sticker completely. It keeps its centre, and its longer side gets the length of the former square.
 */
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
