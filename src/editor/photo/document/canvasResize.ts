/** Where the words and stickers on a photo go when its canvas gets another size. */
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { shifted } from '../../workbench/componentEdits';
import type { ArtTextRecord } from '../kinds/artText/record';
import { outlineOf, sizeOf } from './freePlace';
import { scaleComponent } from './scaleDocument';
import { inward, keptTogether } from './together';
import type { DocumentComponent, PhotoDocument } from './types';

/** What is this near to an edge keeps its distance from it, as a share of the photo's width. */
const marginShare = 0.25;

/** What is this near to each other stays together, as a share of the photo's shorter side. */
const nearShare = 0.1;

/** What people write and sign with goes with the edges of a picture, wherever the photo lies. */
const written = ['art-text', 'watermark', 'yinzhang', 'signature', 'qr', 'date'];

/** Names and seals are one, and so are a verse and its author. */
function unitOf(component: DocumentComponent): string {
  if (['watermark', 'yinzhang', 'signature'].includes(component.type)) return 'signature';
  return (component.type === 'art-text' && component.signs?.id) || component.id;
}

/**
 * What is on a photo stays on it. Stickers keep their place there, as the photo stays in the middle; on another one they
 * go with the words. Templates were once changed by the same rules, but for their pictures, which stayed together: drafts
 * of that time find back by them.
 */
export function resizeCanvas(document: PhotoDocument, size: Size, isSamePhoto = true): PhotoDocument {
  const { width, height, originWidth = width, originHeight = height, components, isDefaultTemplate } = document;
  const [right, down] = [(size.width - width) / 2, (size.height - height) / 2];
  if (!right && !down) return document;

  const resized = { ...document, ...size };
  /** What is left of something that a smaller canvas has no room for. */
  const partOf = (component: DocumentComponent) => {
    const own = sizeOf(component, document);
    return Math.min(fitting(own.width, width, size.width), fitting(own.height, height, size.height));
  };
  /** Texts become smaller together. */
  const textPart = Math.min(1, ...components.filter(isFreeText).map(partOf));

  function withEdges(component: Placed): DocumentComponent {
    const part = isFreeText(component) ? textPart : partOf(component);
    const changed = part === 1 ? component : scaleComponent(component, part);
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

  /** What is seen of it doesn't leave the canvas, unless it reached beyond it before or is longer. */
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

  const isFree = (component: DocumentComponent | null): component is Placed => {
    const isPart = !isDefaultTemplate && component?.type !== 'art-text' && component?.type !== 'watermark';
    return component !== null && hasPlace(component) && !isPart && !isGround(component, document);
  };
  const isBound = ({ type }: DocumentComponent) => isSamePhoto && !written.includes(type);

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
  return { ...resized, components: placed };
}

interface Origin {
  canvas: Size;
  was: DocumentComponent;
  became: DocumentComponent;
}

/** How things were before other proportions moved them, by their new places, which stay the same records until somebody moves them. */
const origins = new WeakMap<Point, Origin>();

/** Where there is no room, things lose their places and sizes. They have them back where there is some again. */
export function changeProportions(document: PhotoDocument, size: Size): PhotoDocument {
  const before = asItBegan(document);
  const canvas = { width: before.width, height: before.height };
  const { components } = resizeCanvas(before, size);
  components.forEach((became, at) => {
    if (became?.position) origins.set(became.position, { canvas, was: before.components[at]!, became });
  });
  return { ...document, ...size, components };
}

/** In the proportions of the first change, where what nobody has moved since lies as it lay then. */
function asItBegan(document: PhotoDocument): PhotoDocument {
  const known = document.components.map((component) => component?.position && origins.get(component.position));
  const canvas = known.find((origin) => origin)?.canvas;
  if (!canvas) return document;
  const { components } = resizeCanvas(document, canvas);
  const began = components.map((component, at) => {
    const origin = known[at];
    return origin ? restored(document.components[at]!, origin) : component;
  });
  return { ...document, ...canvas, components: began };
}

/** But for what has been changed since, such as a colour. */
function restored(component: DocumentComponent, { was, became }: Origin): DocumentComponent {
  const back = (name: 'style' | 'containerStyle' | 'textStyle') => {
    const [now, then, first] = [component, became, was].map((each) => ({ ...each[name] }) as Record<string, unknown>);
    const unchanged = Object.keys(first).filter((length) => now[length] === then[length]);
    return { [name]: { ...now, ...Object.fromEntries(unchanged.map((length) => [length, first[length]])) } };
  };
  const [now, then, first] = [component, became, was].map(({ data }) => data as ArtTextRecord['data']);
  return {
    ...component,
    ...(first.fitted && isSame(now.fitted, then.fitted) && { data: { ...now, fitted: first.fitted } }),
    position: was.position,
    ...back('style'),
    ...(was.containerStyle && back('containerStyle')),
    ...(was.textStyle && back('textStyle')),
  } as DocumentComponent;
}

type Placed = DocumentComponent & { position: Point };

/** It doesn't hang on the lower edge. */
const hasPlace = (component: DocumentComponent): component is Placed =>
  component.position !== undefined && component.position.bottom == null;

const isFreeText = (component: DocumentComponent | null) => component?.type === 'art-text' && hasPlace(component);

/** On which others lie. */
function isGround(component: DocumentComponent, canvas: PhotoDocument): boolean {
  const { width, height } = sizeOf(component, canvas);
  const isLarge = width * height > (canvas.width * canvas.height) / 2;
  return component.isDefault === true || (isLarge && !written.includes(component.type));
}

const fitting = (length: number, before: number, after: number) =>
  length > after && length <= before ? (0.9 * after) / length : 1;

/** A length, and how much of it at either end counts as near to that end. */
type Side = [length: number, margin: number];

/** In each size something has its own place, so that it comes back to the old one with the old size. */
function moved(place: number, [before, near]: Side, [after, nextNear]: Side): number {
  if (place > before / 2) return after - moved(before - place, [before, near], [after, nextNear]);
  if (place < 0) return place;
  if (place < near) return (place * nextNear) / near;
  return nextNear + ((place - near) * (after / 2 - nextNear)) / (before / 2 - near);
}

/** Where something begins that keeps its place on the photo. Where that is cut off it stays right at the edge. */
function placeOnPhoto(start: number, length: number, origin: number, before: number, after: number): number {
  if (before === after) return start;
  const photo = Math.max(origin, before, after);
  const edge = (side: number) => 0.01 * (side - length);
  const onCanvas = (side: number): Side => [side - length, edge(side)];
  const onPhoto = (side: number): Side => [photo - length, (photo - side) / 2 + edge(side)];
  // Nothing has cut off what is longer than the canvas.
  const place = length < before ? moved(start, onCanvas(before), onPhoto(before)) : start + (photo - before) / 2;
  return moved(place, onPhoto(after), onCanvas(after));
}
