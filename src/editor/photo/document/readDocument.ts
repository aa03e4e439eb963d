/**
 * Validates every document that the editor opens. The document may come from another user or from an older version of
 * the app.
 */
import { withoutPrivatePictures } from '@/templates/outsidePictures';

import type { Size } from '../../component';
import { barePhoto } from './photoDocument';
import { isRecord, readNamed, readValues, type Values, type Whole, withoutEmpty } from './readValues';
import type { DocumentComponent, PhotoDocument } from './types';

/** Reads a style. Radii in percent refer to the component's own box. */
function readStyle(style: unknown, whole: Whole): Values {
  if (!isRecord(style)) return {};
  const { width, height } = readValues(style, whole);
  return readValues(style, { ...whole, radius: Math.min(width ?? height, height ?? width) || undefined });
}

/** The field that stores a component's size. Kinds whose size is calculated from their text aren't listed. */
const boxes: Record<string, 'style' | 'containerStyle'> = {
  image: 'style',
  line: 'style',
  date: 'style',
  signature: 'style',
  qr: 'style',
  yinzhang: 'containerStyle',
  dialogue: 'containerStyle',
};

/** Calculates a missing width or height from the proportions of the component's picture or design. */
function withSize({ width, height, ...style }: Values, drawing: Size): Values {
  const scale = width ? width / drawing.width : height ? height / drawing.height : 1;
  return { ...style, width: width ?? scale * drawing.width, height: height ?? scale * drawing.height };
}

/** Converts `right` and `bottom` of a plain box to `left` and `top`, because all other code reads only these. */
function fromCorner(style: Values, { width, height, autoResize }: Values): Values {
  const hasMargin = Object.keys(style).some((name) => name.startsWith('margin'));
  if (style.position !== 'absolute' || hasMargin) return style;
  const along = (box: Values, [start, end, name]: string[], whole: number) => {
    const { [end]: distance, ...others } = box;
    const length = box[name] ?? whole - distance - box[start];
    // If the page grows with its content, the position of its far edge isn't known yet.
    if (distance === undefined || !Number.isFinite(length) || autoResize === name) return box;
    return { ...others, [name]: length, [start]: box[start] ?? whole - distance - length };
  };
  return along(along(style, ['left', 'right', 'width'], width), ['top', 'bottom', 'height'], height);
}

const ofComponents = [
  ...['type', 'name', 'subType', 'dateType', 'signatureType', 'uri', 'viewbox', 'signs', 'shadowStyle', 'textStyle'],
  ...['isDefault', 'draggable', 'canChangeColor', 'disableShadow', 'disableBorder'],
];

function readComponent(component: unknown, page: Size & Values, isDraft: boolean): DocumentComponent | null {
  // Lists of components in older documents contain null.
  if (!isRecord(component)) return null;
  const { id, rotate, position, data, containerStyle, candidates } = component;
  const named = readNamed(component, ofComponents);
  // Kinds and designs are found by these names in plain objects, which inherit names such as `constructor`.
  for (const name of ['type', 'dateType', 'signatureType']) if (named[name] in {}) named[name] = undefined;
  const { type } = named;
  const viewbox = named.viewbox?.width > 0 && named.viewbox.height > 0 ? named.viewbox : undefined;
  const box = isRecord(containerStyle) ? readStyle(containerStyle, page) : undefined;
  // Widths in percent of a plain text refer to the inside of its box, without the padding.
  const room = type === 'text' ? { width: box?.width && box.width - 2 * (box.padding ?? 10) } : page;
  const style = readStyle(component.style, room);

  const read: Values = withoutEmpty({
    ...component,
    ...named,
    id: String(id ?? type),
    viewbox,
    // Plain boxes are positioned by their style alone.
    position: isRecord(position) && type !== 'view' ? { x: 0, y: 0, ...readValues(position, page) } : undefined,
    rotate: rotate == null ? undefined : parseFloat(String(rotate)) || 0,
    data: isRecord(data) ? { ...readValues(data), ...(isDraft && data.tried && { tried: data.tried }) } : {},
    style: type === 'view' ? fromCorner(style, page) : style,
    containerStyle: box,
    candidates: Array.isArray(candidates) ? candidates.filter(isRecord).map((choice) => readValues(choice)) : undefined,
  });
  if (type === 'text' || type === 'art-text') read.style.fontSize ||= page.width / 25;
  const field = boxes[type];
  if (field) read[field] = withSize(read[field] ?? {}, viewbox ?? page);
  return read as DocumentComponent;
}

const ofPages = [
  ...['name', 'width', 'height', 'originWidth', 'originHeight', 'backgroundColor', 'backgroundImage', 'canvasId'],
  ...['maskLayer', 'isDefaultTemplate', 'autoResize', 'defaultImage', 'watermark', 'composition'],
  ...['preview', 'publish_tags'],
];

function readPage(
  { components, pages, firstLayout, photoLayouts, ...page }: PhotoDocument,
  isDraft = false,
): PhotoDocument {
  const named = readNamed(page, ofPages);
  const { width, height } = [named, named.defaultImage].find((size) => size?.width > 0 && size.height > 0) ?? barePhoto;
  const read = { ...withoutEmpty({ ...page, ...named }), width, height };
  return {
    ...read,
    components: (Array.isArray(components) ? components : []).map((each) =>
      readComponent(each, read, isDraft),
    ) as DocumentComponent[],
    ...(Array.isArray(pages) && {
      pages: pages.filter(isRecord).map((each) => readPage(each as PhotoDocument, isDraft)),
    }),
    // Earlier layouts and sizes aren't validated, so only the app's own drafts may contain them.
    ...(isDraft && firstLayout && { firstLayout }),
    ...(isDraft && photoLayouts && { photoLayouts }),
  };
}

/**
 * Reads a document from any source. The document may only show pictures from this device if it is a draft, or if `own`,
 * the user's own records, contains the same pictures.
 */
export const readDocument = (document: PhotoDocument, own?: object, isDraft?: boolean): PhotoDocument =>
  readPage(withoutPrivatePictures(document, own, isDraft), isDraft);
