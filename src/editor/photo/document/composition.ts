/**
 * Fits a template to a canvas of other proportions. All components are scaled about the centre by one factor, the
 * largest at which all of them stay visible. Photos and plain boxes that touch an edge of the page, or a border around
 * it, are stretched to the new edge.
 */
import type { BoxStyle, Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { usualSize } from '../kinds/watermark/record';
import { boundsOf, boxOf, isAlike, sizeOf } from './boxes';
import { designedPage } from './designedPage';
import { scaleComponent, scaleDocument } from './scaleDocument';
import { inward } from './together';
import type { Composition, DocumentComponent, PhotoDocument } from './types';

type Side = 'width' | 'height';

/**
 * A component that is closer to an edge of the page than this counts as touching it. A fraction of the page's width or
 * height.
 */
const edgeShare = 0.01;

/** The largest distance of a border from the edges of the page. A fraction of the page's width or height. */
const borderShare = 0.1;

/** The margin around a composition that doesn't fill the page. A fraction of the page's shorter side. */
const marginShare = 0.08;

/** Pictures smaller than this, such as a logo, aren't stretched to an edge. A fraction of the page's area. */
const photoShare = 0.1;

/** Where a component starts and ends along one axis, and whether it touches the edges of the page there. */
interface Span {
  start: number;
  end: number;
  isAtStart: boolean;
  isAtEnd: boolean;
}

interface Part {
  component: DocumentComponent;
  width: Span;
  height: Span;
  /**
   * `stretched`: the component is stretched to the new edges of the page. `grown`: it is scaled until it covers the
   * page, such as a rotated photo.
   */
  goesWithPage?: 'stretched' | 'grown';
}

const isFull = ({ isAtStart, isAtEnd }: Span) => isAtStart && isAtEnd;

export function resizeComposition(given: PhotoDocument, size: Size): PhotoDocument {
  if (given.autoResize) return resizeGrowing(given, size);
  const { document, page } = designedPage(given);
  const near = { width: edgeOf(document, page, 'width'), height: edgeOf(document, page, 'height') };
  const parts = document.components.map((component) => component && partOf(component, document, page, near));

  const factor = factorFor(parts, document, page, near, size);
  const after = { ...page, width: page.width * factor, height: page.height * factor, canvas: size };
  const resized: PhotoDocument = {
    ...document,
    ...size,
    composition: isAlike(page, size) ? undefined : after,
    watermark: signatureAt(document, (factor * document.width) / size.width),
  };

  /** Scales a component about the centre of the canvas. */
  function scaled(component: DocumentComponent, by: number): DocumentComponent {
    const { x, y, width, height } = boxOf(component, document);
    const larger = scaleComponent(component, by);
    const now = sizeOf(larger, resized);
    return laidAt(larger, resized, {
      x: size.width / 2 + (x + width / 2 - document.width / 2) * by - now.width / 2,
      y: size.height / 2 + (y + height / 2 - document.height / 2) * by - now.height / 2,
    });
  }

  /**
   * Stretches a component along one axis to the edges of the page that it touches. Returns its new start, and how much
   * longer it gets than by scaling alone.
   */
  function stretched(side: Side, { start, end, isAtStart, isAtEnd }: Span) {
    const moved = (place: number) => size[side] / 2 + (place - document[side] / 2) * factor;
    const from = isAtStart ? start * factor : moved(start);
    const to = isAtEnd ? size[side] + (end - document[side]) * factor : moved(end);
    return { from, isLeft: to > from, more: to - from - (end - start) * factor };
  }

  function place({ component, goesWithPage, ...spans }: Part): DocumentComponent {
    if (goesWithPage === 'grown') return scaled(component, (factor * coverOf(after)) / coverOf(page));
    const [across, down] = [stretched('width', spans.width), stretched('height', spans.height)];
    if (goesWithPage && across.isLeft && down.isLeft) {
      const larger = scaleComponent(component, factor);
      const { width = 0, height = 0 } = larger.style;
      const style = { ...larger.style, width: width + across.more, height: height + down.more };
      return laidAt({ ...larger, style } as DocumentComponent, resized, { x: across.from, y: down.from });
    }
    const placed = scaled(component, factor);
    if (page.beyond.includes(component.id)) return placed;
    // If the user has placed the component outside the designed page, it might be outside the new canvas now: moves it
    // back.
    const { x, y } = boxOf(placed, resized);
    const aside = inward(boundsOf(component, document), boundsOf(placed, resized), document, size);
    return laidAt(placed, resized, { x: x + aside.x, y: y + aside.y });
  }
  return { ...resized, components: parts.map((part) => part && place(part)) };
}

/** The factor by which the page must grow to cover the whole canvas. */
const coverOf = ({ canvas, width, height }: Composition) => Math.max(canvas.width / width, canvas.height / height);

/**
 * The distance from an edge of the page up to which a component counts as touching it. If there is a border around the
 * page, components that touch the border count too.
 */
function edgeOf(document: PhotoDocument, page: Size, side: Side): number {
  const borders = document.components.map((component) => {
    const { borderWidth = 0, backgroundColor } = (component?.type === 'view' ? component.style : {}) as BoxStyle;
    if (!component || !borderWidth || backgroundColor) return 0;
    const { x, y, width, height } = boxOf(component, document);
    const gaps = {
      width: Math.max(x, document.width - x - width),
      height: Math.max(y, document.height - y - height),
    };
    const isRound = gaps.width <= borderShare * page.width && gaps.height <= borderShare * page.height;
    return isRound ? gaps[side] + borderWidth : 0;
  });
  return Math.max(0, ...borders) + edgeShare * page[side];
}

function partOf(component: DocumentComponent, canvas: PhotoDocument, page: Size, near: Size): Part {
  const box = boundsOf(component, canvas);
  const along = (side: Side, start: number): Span => {
    const end = start + box[side];
    return { start, end, isAtStart: start <= near[side], isAtEnd: end >= canvas[side] - near[side] };
  };
  const spans = { width: along('width', box.x), height: along('height', box.y) };
  return { component, ...spans, goesWithPage: wayWithPage(component, spans, page) };
}

function wayWithPage(component: DocumentComponent, { width, height }: Record<Side, Span>, page: Size) {
  const { type, rotate = 0, elementId } = component;
  if (type !== 'view' && type !== 'image' && type !== 'line') return undefined;
  if (rotate % 180 !== 0) return type === 'image' && isFull(width) && isFull(height) ? 'grown' : undefined;

  const { borderRadius = 0, ...size } = component.style as BoxStyle & Size;
  const { maskImage, maskTintColor, resizeMode = 'cover' } = type === 'image' ? component.data : {};
  // Photos that have a shape keep it, such as round photos, or photos that a mask cuts into a heart.
  if (borderRadius >= Math.min(size.width, size.height) / 4 || (maskImage && maskTintColor)) return undefined;
  if (isFull(width) || isFull(height)) return 'stretched';
  const isPhoto = type === 'image' && !elementId && resizeMode === 'cover';
  const isLarge = size.width * size.height > photoShare * page.width * page.height;
  const isAtEdge = [width, height].some(({ isAtStart, isAtEnd }) => isAtStart || isAtEnd);
  return isAtEdge && (type === 'view' || (isPhoto && isLarge)) ? 'stretched' : undefined;
}

/** The largest factor at which everything that has to be visible fits the canvas, with a margin if there was one. */
function factorFor(parts: (Part | null)[], canvas: Size, page: Composition, near: Size, size: Size): number {
  const most = Math.max(size.width / page.width, size.height / page.height);
  if (isAlike(page, size)) return most;
  const reach = (side: Side) => {
    const half = page[side] / 2;
    const distances = parts.flatMap((part) => {
      if (!part || part.component.data.text === '' || part.goesWithPage === 'grown') return [];
      const { start, end, isAtStart, isAtEnd } = part[side];
      const ends = [canvas[side] / 2 - start, end - canvas[side] / 2];
      if (page.beyond.includes(part.component.id)) return ends.map((distance) => Math.min(distance, half));
      if (!part.goesWithPage) return ends;
      return isFull(part[side]) ? [] : [isAtStart ? half : ends[0], isAtEnd ? half : ends[1]];
    });
    const farthest = Math.max(0, ...distances);
    const withRoom = farthest + near[side] + marginShare * Math.min(page.width, page.height);
    return farthest > half * (1 + edgeShare) ? withRoom : Math.min(withRoom, half);
  };
  return Math.min(most, size.width / 2 / reach('width'), size.height / 2 / reach('height'));
}

function laidAt(component: DocumentComponent, canvas: PhotoDocument, { x, y }: Point): DocumentComponent {
  if (component.type === 'view') return { ...component, style: { ...component.style, left: x, top: y } };
  const { bottom } = component.position!;
  if (bottom == null) return { ...component, position: { x, y } };
  const hanging = { ...component.position!, x, bottom: canvas.height - y - sizeOf(component, canvas).height };
  return { ...component, position: hanging };
}

/** The size of signatures is relative to the width of the canvas, so it has to change with it. */
const signatureAt = ({ watermark, components }: PhotoDocument, factor: number) =>
  components.some((component) => component?.type === 'watermark')
    ? { ...watermark, size: (watermark?.size ?? usualSize) * factor }
    : watermark;

/** Resizes a page whose length follows its content: the user can only choose the other side. */
function resizeGrowing(document: PhotoDocument, size: Size): PhotoDocument {
  const { originWidth, originHeight, autoResize } = document;
  const side = autoResize === 'width' ? 'height' : 'width';
  return { ...scaleDocument(document, size[side] / document[side]), originWidth, originHeight };
}
