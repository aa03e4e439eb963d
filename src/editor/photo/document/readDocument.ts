/** Whatever comes into the editor is read here: others have made it, or older versions of the app. */
import { withoutPrivatePictures } from '@/templates/outsidePictures';

import type { Size } from '../../component';
import { barePhoto } from './photoDocument';
import { isRecord, readNamed, readValues, type Values, type Whole, withoutEmpty } from './readValues';
import type { DocumentComponent, PhotoDocument } from './types';

/** Radii are parts of the box itself. */
function readStyle(style: unknown, whole: Whole): Values {
  if (!isRecord(style)) return {};
  const { width, height } = readValues(style, whole);
  return readValues(style, { ...whole, radius: Math.min(width ?? height, height ?? width) || undefined });
}

/** Where the size of those stands that aren't as large as their words. */
const boxes: Record<string, 'style' | 'containerStyle'> = {
  image: 'style',
  line: 'style',
  date: 'style',
  signature: 'style',
  qr: 'style',
  yinzhang: 'containerStyle',
  dialogue: 'containerStyle',
};

/** One without a size has that of its drawing. */
function withSize({ width, height, ...style }: Values, drawing: Size): Values {
  const scale = width ? width / drawing.width : height ? height / drawing.height : 1;
  return { ...style, width: width ?? scale * drawing.width, height: height ?? scale * drawing.height };
}

/** A plain box that is measured from the right or the lower edge begins at its left upper corner, as all else does. */
function fromCorner(style: Values, { width, height, autoResize }: Values): Values {
  const hasMargin = Object.keys(style).some((name) => name.startsWith('margin'));
  if (style.position !== 'absolute' || hasMargin) return style;
  const along = (box: Values, [start, end, name]: string[], whole: number) => {
    const { [end]: distance, ...others } = box;
    const length = box[name] ?? whole - distance - box[start];
    // Where the page grows with what is on it, its edge is yet to come.
    if (distance === undefined || !Number.isFinite(length) || autoResize === name) return box;
    return { ...others, [name]: length, [start]: box[start] ?? whole - distance - length };
  };
  return along(along(style, ['left', 'right', 'width'], width), ['top', 'bottom', 'height'], height);
}

const ofComponents = [
  ...['type', 'name', 'subType', 'dateType', 'signatureType', 'uri', 'viewbox', 'signs', 'shadowStyle', 'textStyle'],
  ...['isDefault', 'draggable', 'canChangeColor', 'disableShadow', 'disableBorder'],
];

function readComponent(component: unknown, page: Size & Values): DocumentComponent | null {
  // Older documents have empty places.
  if (!isRecord(component)) return null;
  const { id, rotate, position, data, containerStyle, candidates } = component;
  const named = readNamed(component, ofComponents);
  const { type } = named;
  const viewbox = named.viewbox?.width > 0 && named.viewbox.height > 0 ? named.viewbox : undefined;
  const box = isRecord(containerStyle) ? readStyle(containerStyle, page) : undefined;
  // The lines of a plain text are parts of its box, which has room around them.
  const room = type === 'text' ? { width: box?.width && box.width - 2 * (box.padding ?? 10) } : page;
  const style = readStyle(component.style, room);

  const read: Values = withoutEmpty({
    ...component,
    ...named,
    id: String(id ?? type),
    viewbox,
    position: isRecord(position) ? { x: 0, y: 0, ...readValues(position, page) } : undefined,
    rotate: rotate == null ? undefined : parseFloat(String(rotate)) || 0,
    data: isRecord(data) ? readValues(data) : {},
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

function readPage({ components, pages, firstLayout, ...page }: PhotoDocument, isDraft = false): PhotoDocument {
  const named = readNamed(page, ofPages);
  const { width, height } = [named, named.defaultImage].find((size) => size?.width > 0 && size.height > 0) ?? barePhoto;
  const read = { ...withoutEmpty({ ...page, ...named }), width, height };
  return {
    ...read,
    components: (Array.isArray(components) ? components : []).map((each) =>
      readComponent(each, read),
    ) as DocumentComponent[],
    ...(Array.isArray(pages) && {
      pages: pages.filter(isRecord).map((each) => readPage(each as PhotoDocument, isDraft)),
    }),
    // Nobody checks its values: only the app's own drafts may have one.
    ...(isDraft && firstLayout && { firstLayout }),
  };
}

/**
 * For all that comes into the editor, by whichever way. `own`: the user's records, whose pictures may be shown; those of
 * drafts may stay, too.
 */
export const readDocument = (document: PhotoDocument, own?: object, isDraft?: boolean): PhotoDocument =>
  readPage(withoutPrivatePictures(document, own, isDraft), isDraft);
