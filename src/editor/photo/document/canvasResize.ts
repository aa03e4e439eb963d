/** Where components go when the canvas gets another size. */
import type { Size } from '../../component';
import { divideLengths } from '../../layout/lengths';
import { shifted } from '../../workbench/componentEdits';
import { textSize } from '../kinds/artText/artText';
import type { DocumentComponent, PhotoDocument } from './types';

/** Texts this near to an edge keep their distance from it, as a share of the photo's width. */
const marginShare = 0.25;

/** Texts stay in the picture; anything else keeps its place on the photo, which stays in the middle. */
export function resizeCanvas(document: PhotoDocument, size: Size): PhotoDocument {
  const { width, height, originWidth = width, components } = document;
  const margin = marginShare * originWidth;
  const [right, down] = [(size.width - width) / 2, (size.height - height) / 2];
  if (!right && !down) return document;

  const sizes = components.map((component) => (isFreeText(component) ? textSize(component) : { width: 0, height: 0 }));
  /** Texts that a smaller canvas has no room for become smaller, and the others with them. */
  const part = Math.min(
    ...sizes.flatMap((text) => [fitting(text.width, width, size.width), fitting(text.height, height, size.height)]),
  );

  function move(component: DocumentComponent, at: number): DocumentComponent {
    if (!isFreeText(component)) return shifted(component, right, down, down);
    const { position } = component;
    const text = sizes[at];
    const x = movedMiddle(position.x + text.width / 2, width, size.width, margin) - (text.width * part) / 2;
    const y = movedMiddle(position.y + text.height / 2, height, size.height, margin) - (text.height * part) / 2;
    if (part === 1) return { ...component, position: { x, y } };
    return { ...scaleComponent(component, part), position: { x: Math.max(x, 0), y: Math.max(y, 0) } };
  }
  return { ...document, ...size, components: components.map((component, at) => component && move(component, at)) };
}

type FreeText = Extract<DocumentComponent, { type: 'art-text' }> & {
  position: NonNullable<DocumentComponent['position']>;
};

/** It doesn't hang on the lower edge. */
const isFreeText = (component?: DocumentComponent): component is FreeText =>
  component?.type === 'art-text' && component.position !== undefined && component.position.bottom == null;

/** What is left of a text that was within the canvas, when that becomes shorter than the text. */
const fitting = (length: number, before: number, after: number) =>
  length > after && length <= before ? (0.9 * after) / length : 1;

/** In each size a text has its own place, so that it comes back to the old one with the old size. */
function movedMiddle(middle: number, before: number, after: number, margin: number): number {
  const marginOf = (side: number) => Math.min(margin, 0.45 * side);
  const [from, to] = [marginOf(before), marginOf(after)];
  const isFirstHalf = middle < before / 2;
  const distance = isFirstHalf ? middle : before - middle;
  const moved =
    distance < from ? (distance * to) / from : to + ((distance - from) * (after / 2 - to)) / (before / 2 - from);
  return isFirstHalf ? moved : after - moved;
}

/** The same picture in other pixels. */
export function scaleDocument(document: PhotoDocument, factor: number): PhotoDocument {
  const { width, height, originWidth = width, originHeight = height } = document;
  return {
    ...document,
    width: width * factor,
    height: height * factor,
    originWidth: originWidth * factor,
    originHeight: originHeight * factor,
    components: document.components.map((component) => component && scaleComponent(component, factor)),
  };
}

function scaleComponent(component: DocumentComponent, factor: number): DocumentComponent {
  const scaled = <Value extends object>(record?: Value) => record && (divideLengths(record, 1 / factor) as Value);
  return {
    ...component,
    ...scaled({ position: component.position }),
    style: scaled(component.style)!,
    containerStyle: scaled(component.containerStyle),
    textStyle: scaled(component.textStyle),
  } as DocumentComponent;
}
