/** Finds the page that a template was designed as, whatever proportions its canvas has now. */
import type { Size } from '../../component';
import { shifted } from '../../workbench/componentEdits';
import { usualPadding } from '../kinds/text/record';
import { boundsOf, boxOf } from './boxes';
import { resizeCanvas } from './canvasResize';
import type { Composition, DocumentComponent, PhotoDocument } from './types';

/**
 * Returns the document with a position for each component, and the designed page at the size that it has in the centre
 * of the canvas.
 */
export function designedPage(given: PhotoDocument): { document: PhotoDocument; page: Composition } {
  const document = withPlaces(asDesigned(given));
  const { width, height, composition, components } = document;
  // Older versions of the app didn't update `composition` when they resized the canvas. If it doesn't match the canvas,
  // it is ignored.
  if (composition?.canvas.width === width && composition.canvas.height === height && composition.width > 0)
    return { document, page: composition };
  const beyond = components.filter((each) => each && isBeyond(each, document)).map(({ id }) => id);
  return { document, page: { width, height, beyond, canvas: { width, height } } };
}

function isBeyond(component: DocumentComponent, canvas: Size & PhotoDocument): boolean {
  const { x, y, width, height } = boundsOf(component, canvas);
  return Math.min(x, y, canvas.width - x - width, canvas.height - y - height) < -1;
}

/**
 * Undoes a resize by older versions of the app, which didn't record the designed page. The oldest versions moved all
 * components by the same distance, even off the canvas; later versions used `resizeCanvas`, which keeps texts on the
 * canvas.
 */
function asDesigned(document: PhotoDocument): PhotoDocument {
  const { width, height, originWidth = width, originHeight = height, canvasId = 1, composition, components } = document;
  if (composition || canvasId === 1) return document;
  const size = { width: originWidth, height: originHeight };
  if (!components.some((each) => each?.type === 'art-text' && isBeyond(each, document)))
    return resizeCanvas(document, size);
  const [right, down] = [(originWidth - width) / 2, (originHeight - height) / 2];
  return { ...document, ...size, components: components.map((each) => each && shifted(each, right, down, down)) };
}

/**
 * Gives components that are laid out one below the other a position of their own, and plain texts their usual padding.
 */
function withPlaces(document: PhotoDocument): PhotoDocument {
  let foot = 0;
  const components = document.components.map((component) => {
    if (!component) return component;
    const { height } = boxOf(component, document);
    const top = foot;
    if (component.type === 'view') {
      const style = withoutMargins(component.style, document, top);
      if (component.style.position !== 'absolute') foot = style.top + height;
      return { ...component, style };
    }
    if (!component.position) foot += height;
    const { type, containerStyle, position = { x: 0, y: top } } = component;
    const room = type === 'text' && { containerStyle: { padding: usualPadding, ...containerStyle } };
    return { ...component, position, ...room };
  });
  return { ...document, components: components as DocumentComponent[] };
}

/** Converts the margins of a plain box to a position. A box that isn't positioned absolutely starts at `foot`. */
function withoutMargins(style: Record<string, any>, canvas: Size, foot: number) {
  const { position, left = 0, top = 0, width = 0, height = 0, margin = 0 } = style;
  const { marginHorizontal = margin, marginVertical = margin, ...margins } = style;
  const along = (before: string | number, after: string | number, from: number, rest: number): number =>
    before === 'auto' ? rest - (Number(after) || 0) : from + Number(before);
  const { marginLeft = marginHorizontal, marginRight = marginHorizontal } = margins;
  const { marginTop = marginVertical, marginBottom = marginVertical } = margins;
  return {
    ...Object.fromEntries(Object.entries(style).filter(([name]) => !name.startsWith('margin'))),
    position: 'absolute',
    left: along(marginLeft, marginRight, left, canvas.width - width),
    top: along(marginTop, marginBottom, position === 'absolute' ? top : foot + top, canvas.height - height),
  };
}
