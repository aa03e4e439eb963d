/** Moves the texts and stickers on a photo when its canvas changes size. Templates have `composition`. */
import { entryOf, isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import { centreShift } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { shifted } from '../../workbench/componentEdits';
import { outlineOf, sizeOf } from './boxes';
import { scaleComponent } from './scaleDocument';
import { inward, keptTogether } from './together';
import type { DocumentComponent, PhotoDocument } from './types';

/**
 * Components closer to an edge of the canvas than this keep their distance from that edge. A fraction of the photo's
 * width.
 */
const marginShare = 0.25;

/** Components closer to each other than this stay together. A fraction of the photo's shorter side. */
const nearShare = 0.1;

/**
 * The kinds of components that follow the edges of the canvas. Components of all other kinds keep their place on the
 * photo.
 */
const written = ['art-text', 'watermark', 'yinzhang', 'signature', 'qr', 'date'];

/** The group that a component belongs to: a signature and its seal are one, and so are a verse and its author. */
export function unitOf(component: DocumentComponent): string {
  if (['watermark', 'yinzhang', 'signature'].includes(component.type)) return 'signature';
  return (component.type === 'art-text' && component.signs?.id) || component.id;
}

/**
 * Lays out a photo on a canvas of another size. Stickers keep their place on the photo, which stays in the centre; if
 * the photo has been replaced (`isSamePhoto` is false), stickers follow the edges of the canvas, as texts do. Old
 * versions of the app resized templates by these rules, too, except that they moved all pictures by the same distance:
 * `designedPage` undoes that for drafts.
 */
export const resizeCanvas = (document: PhotoDocument, size: Size, isSamePhoto?: boolean): PhotoDocument =>
  layOut(document, size, isSamePhoto).resized;

export interface Layout {
  resized: PhotoDocument;
  /** The factor by which a component of the document has been scaled. */
  scaleOf: (component: DocumentComponent) => number;
}

export function layOut(document: PhotoDocument, size: Size, isSamePhoto = true): Layout {
  const { width, height, originWidth = width, originHeight = height, components, isDefaultTemplate } = document;
  const [right, down] = [(size.width - width) / 2, (size.height - height) / 2];
  if (!right && !down) return { resized: document, scaleOf: () => 1 };

  const resized = { ...document, ...size };
  /** The factor by which a component shrinks if the new canvas is too small for it. */
  const partOf = (component: DocumentComponent) => {
    const own = sizeOf(component, document);
    return Math.min(fitting(own.width, width, size.width), fitting(own.height, height, size.height));
  };
  /** The factor by which texts shrink. It is the same for all texts. */
  const textPart = Math.min(1, ...components.filter(isFreeText).map(partOf));

  const isFree = (component: DocumentComponent | null): component is Placed => {
    const isPart = !isDefaultTemplate && component?.type !== 'art-text' && component?.type !== 'watermark';
    return component !== null && hasPlace(component) && !isPart && !isBackground(component, document);
  };
  const isBound = ({ type }: DocumentComponent) => isSamePhoto && !written.includes(type);

  function scaleOf(component: DocumentComponent): number {
    if (!isFree(component) || isBound(component)) return 1;
    return isFreeText(component) ? textPart : partOf(component);
  }

  function withEdges(component: Placed): DocumentComponent {
    const changed = scaled(component, scaleOf(component));
    const [old, now] = [sizeOf(component, document), sizeOf(changed, resized)];
    const margin = (side: number) => Math.min(marginShare * originWidth, 0.45 * side);
    const along = (start: number, name: 'width' | 'height') => {
      const [before, after] = [document[name], size[name]];
      const middle = moved(start + old[name] / 2, [before, margin(before)], [after, margin(after)]);
      return middle - now[name] / 2;
    };
    const { x, y } = component.position;
    return inSight(component, { ...changed, position: { x: along(x, 'width'), y: along(y, 'height') } });
  }

  /** Keeps the outline of a component on the canvas, unless it stuck out before or is larger than the canvas. */
  function inSight(component: Placed, changed: DocumentComponent): DocumentComponent {
    const { x, y } = inward(outlineOf(component, document), outlineOf(changed, resized), document, size);
    return shifted(changed, x, y, 0);
  }

  function withPhoto(component: Placed): DocumentComponent {
    const own = sizeOf(component, document);
    const { x, y } = component.position;
    const position = {
      x: placeOnPhoto(x, own.width, originWidth, width, size.width),
      y: placeOnPhoto(y, own.height, originHeight, height, size.height),
    };
    return { ...component, position };
  }

  const alone = components.map((component) => {
    if (!isFree(component)) return component && shifted(component, right, down, down);
    return isBound(component) ? withPhoto(component) : withEdges(component);
  });
  const free = components.flatMap((component, at) => {
    if (!isFree(component)) return [];
    const [before, after] = [outlineOf(component, document), outlineOf(alone[at], resized)];
    return [{ at, before, after, from: after, isBound: isBound(component), unit: unitOf(component) }];
  });
  const near = nearShare * Math.min(originWidth, originHeight);
  const placed = [...alone];
  for (const { at, from, after } of keptTogether(free, document, size, near))
    placed[at] = shifted(alone[at], after.x - from.x, after.y - from.y, 0);
  return { resized: { ...resized, components: placed }, scaleOf };
}

export const scaled = (component: DocumentComponent, factor: number) =>
  factor === 1 ? component : scaleComponent(component, factor);

/**
 * Gives the canvas of a photo other proportions. A smaller canvas moves components away from their places and shrinks
 * them. So the document stores its first layout, and every change of proportions is calculated from that layout.
 */
export function changeProportions(document: PhotoDocument, size: Size): PhotoDocument {
  const first = inFirstLayout(document);
  const { resized, scaleOf } = layOut(first, size);
  if (resized === first) return first;
  const places = first.components.flatMap((component, at) => {
    if (!component?.position) return [];
    const scale = scaleOf(component);
    const place = { first: component.position, now: resized.components[at].position!, ...(scale !== 1 && { scale }) };
    return [[component.id, place]];
  });
  const { width, height } = first;
  return { ...resized, firstLayout: { width, height, places: Object.fromEntries(places) } };
}

/**
 * The document in its first proportions. All components get their first sizes back. Components that the user hasn't
 * moved since also get their first positions back.
 */
export function inFirstLayout({ firstLayout, ...document }: PhotoDocument): PhotoDocument {
  if (!firstLayout) return document;
  const { places, ...size } = firstLayout;
  const whole = resizeCanvas(document, size);
  const components = whole.components.map((component, at) => {
    const place = component && entryOf(places, component.id);
    if (!place) return component;
    const { first, now, scale = 1 } = place;
    if (!isSame(document.components[at].position, now)) return enlarged(component, 1 / scale, whole);
    return { ...scaled(document.components[at], 1 / scale), position: first } as DocumentComponent;
  });
  return { ...whole, components };
}

/** Scales a component about its centre and keeps it on the canvas. */
export function enlarged(component: DocumentComponent, factor: number, canvas: PhotoDocument): DocumentComponent {
  if (factor === 1) return component;
  const larger = scaleComponent(component, factor);
  const { x, y } = centreShift(sizeOf(component, canvas), sizeOf(larger, canvas));
  const centred = shifted({ ...larger, position: component.position } as DocumentComponent, x, y, 0);
  const aside = inward(outlineOf(component, canvas), outlineOf(centred, canvas), canvas, canvas);
  return shifted(centred, aside.x, aside.y, 0);
}

type Placed = DocumentComponent & { position: Point };

/**
 * Whether a component is positioned from the top left corner. Other components are attached to the lower edge, or are
 * laid out one below the other.
 */
const hasPlace = (component: DocumentComponent): component is Placed =>
  component.position !== undefined && component.position.bottom == null;

const isFreeText = (component: DocumentComponent | null) => component?.type === 'art-text' && hasPlace(component);

/**
 * Whether a component is a background for other components: the photo, or a picture or box that covers half the canvas.
 */
function isBackground(component: DocumentComponent, canvas: PhotoDocument): boolean {
  const { width, height } = sizeOf(component, canvas);
  const isLarge = width * height > (canvas.width * canvas.height) / 2;
  return component.isDefault === true || (isLarge && !written.includes(component.type));
}

const fitting = (length: number, before: number, after: number) =>
  length > after && length <= before ? (0.9 * after) / length : 1;

/** The length of a side, and the margin at either end within which components keep their distance from that end. */
type Side = [length: number, margin: number];

/** Maps a position from one length to another. The mapping is reversible: the old length gives the old position. */
function moved(place: number, [before, near]: Side, [after, nextNear]: Side): number {
  if (place > before / 2) return after - moved(before - place, [before, near], [after, nextNear]);
  if (place < 0) return place;
  if (place < near) return (place * nextNear) / near;
  return nextNear + ((place - near) * (after / 2 - nextNear)) / (before / 2 - near);
}

/**
 * The start of a component that keeps its place on the photo. If the new canvas cuts off that part of the photo, the
 * component moves to the edge.
 */
function placeOnPhoto(start: number, length: number, origin: number, before: number, after: number): number {
  if (before === after) return start;
  const photo = Math.max(origin, before, after);
  const edge = (side: number) => 0.01 * (side - length);
  const onCanvas = (side: number): Side => [side - length, edge(side)];
  const onPhoto = (side: number): Side => [photo - length, (photo - side) / 2 + edge(side)];
  // A component longer than the canvas was never moved to an edge, so it is only shifted with the photo.
  const place = length < before ? moved(start, onCanvas(before), onPhoto(before)) : start + (photo - before) / 2;
  return moved(place, onPhoto(after), onCanvas(after));
}
