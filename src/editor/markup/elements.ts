/**
 * Prepares elements for the canvas: copies them, creates their boxes in the layout, and converts them into components.
 */
import type { ComponentDefinition, Viewbox } from '@/api/catalogue';
import type { Shades } from '@/platform/pictureShades.types';
import type { MarkupElement } from '@/templates/markup/tree';
import { deepCopy } from '@/templates/plainRecords';

import { lightestGround, shadeUnder } from '../layout/shades';
import type { ComponentTag, PlacedComponent, Values } from './document';

/** Whether an element is the default template's sentence, which is aligned to the lower left corner of the page. */
const isDefaultSentence = ({ type, isDefault }: ComponentDefinition) => type === 'sentence' && isDefault === true;

type Place = Partial<Record<'top' | 'right' | 'bottom' | 'left', number>>;

/**
 * Returns an element's distances from the edges of the page, in units of the view box. In a corner they are fixed in
 * these units, elsewhere in points on the screen.
 */
function placeOf({ align, type }: ComponentDefinition, scale: number): Place {
  const units = (points: number) => Math.round((points / scale) * 100) / 100;
  if (align === 'bottom-left') return { bottom: 20, left: 20 };
  if (align === 'bottom-right') return { bottom: 40, right: 40 };
  if (align === 'top-right') return { top: 20, right: 20 };
  const [top, left] = type === 'sentence' ? [12, 8] : [20, 20];
  return { top: units(top), left: units(left) };
}

function placeStyle(element: ComponentDefinition, scale: number): string {
  // Half of the space that the user has added around the photo, plus a margin: the sentence stays on the photo.
  const beside = (side: string) => `{compute({${side}}/2+${Math.round(600 / scale) / 100})}`;
  if (isDefaultSentence(element)) return `bottom:${beside('adjustHeight')};left:${beside('adjustWidth')}`;
  return Object.entries(placeOf(element, scale))
    .map(([side, distance]) => `${side}:${distance}`)
    .join(';');
}

/** Returns black or white, whichever contrasts with the page at the position where a new element will be placed. */
export function colorOn(
  shades: Shades,
  { data = {}, ...element }: ComponentDefinition,
  page: Viewbox,
  scale: number,
): string {
  const { viewbox, scale: ownScale = 1 } = element;
  const [width, height] = (['width', 'height'] as const).map(
    (side) =>
      Number(data[side]?.default ?? data.imageSize?.default ?? (viewbox && viewbox[side] * ownScale)) || 40 / scale,
  );
  const { top, left, bottom = 0, right = 0 } = placeOf(element, scale);
  const corner = { x: left ?? page.width - right - width, y: top ?? page.height - bottom - height };
  const whole = { x: 0, y: 0, width: page.width, height: page.height };
  return shadeUnder({ ...corner, width, height }, shades, whole) > lightestGround ? '#000' : '#fff';
}

/** Creates an element's box for the layout. Its `style` and `rel` distinguish it from the template's own boxes. */
export function boxFor(element: ComponentDefinition, scale: number, color = '#fff'): MarkupElement {
  const { name = '', idx = '0', viewbox, scale: ownScale = 1, type, adjustable, align } = element;
  const length = (side?: number) => ((type === 'text' && adjustable) || !side ? undefined : String(side * ownScale));
  const attributes: ComponentTag = {
    type: 'html',
    name,
    idx,
    'default-color': element.ignoreDefaultColor ? undefined : color,
    align: isDefaultSentence(element) ? 'bottom-left' : (align ?? ''),
    width: length(viewbox?.width),
    height: length(viewbox?.height),
    draggable: 'true',
    zoomable: 'true',
    removable: 'true',
  };
  const given = Object.fromEntries(Object.entries(attributes).filter(([, value]) => value !== undefined)) as Record<
    string,
    string
  >;
  return {
    tag: 'div',
    attributes: { style: `position:absolute;${placeStyle(element, scale)}`, rel: name },
    children: [{ tag: 'component', attributes: given, children: [] }],
  };
}

interface Canvas {
  isDefaultTemplate: boolean;
  scale: number;
}

/**
 * Returns a copy of an element with a unique name. If the canvas is shown at a reduced scale, the copy is enlarged, so
 * that its text has the usual size on the screen.
 */
export function elementToPlace(element: ComponentDefinition, canvas: Canvas): ComponentDefinition {
  const copy = deepCopy(element);
  if (copy.reusable !== false) {
    copy.idx = uniqueTime();
    copy.name = `${copy.name ?? ''}${copy.idx}`;
  }
  if (canvas.isDefaultTemplate && !copy.addedInDefaultTemplate && canvas.scale !== 1) enlarge(copy, 1 / canvas.scale);
  return copy;
}

/** Gives the colour to elements that are drawn in white by default, such as shapes. */
export function tintWhite({ data = {}, html = '' }: ComponentDefinition, color: string) {
  for (const name of ['backgroundColor', 'tintColor']) {
    if (/^#fff(fff(ff)?)?$/i.test(data[name]?.default) && html.includes(`tint-color="{${name}}"`))
      data[name].default = color;
  }
}

let lastTime = 0;
/** Returns the current time in milliseconds, and never the same value twice. */
const uniqueTime = () => String((lastTime = Math.max(Date.now(), lastTime + 1)));

const textTypes: ComponentDefinition['type'][] = ['sentence', 'text', 'watermark'];

function enlarge(element: ComponentDefinition, factor: number) {
  const { data = {}, fields = [], type } = element;
  const grow = <Name extends string>(record: { [name in Name]?: any } | undefined, ...names: Name[]) => {
    for (const name of names) if (record?.[name]) record[name] *= factor;
  };
  const isText = textTypes.includes(type);
  const lengths = isText ? ['width', 'height', 'size', 'lineHeight'] : type === 'avatar' ? ['imageSize'] : [];
  for (const name of lengths) grow(data[name], 'default');
  if (data.templateScale) data.templateScale.default = 1 / factor;
  for (const field of fields) {
    if (isText && (field.name === 'size' || field.name === 'width')) grow(field, 'min', 'max');
    if (!isText && field.name === 'imageSize') grow(field, 'max');
  }
  if (!isText && !data.imageSize && element.scalable !== false) element.componentScale = factor;
  element.addedInDefaultTemplate = true;
}

/** Whether a component is the signature. Some templates and older drafts use another name for it. */
export const isSignature = (name = '') => /^(preset-w|W)atermark/.test(name);

const numberOf = (value: unknown) => Number(value) || 0;

function readPosition(json = ''): ComponentDefinition['position'] {
  try {
    return JSON.parse(json) ?? undefined;
  } catch {
    return undefined;
  }
}

/**
 * Converts a definition into a component. The position, angle, size and values that an earlier session stored in the
 * definition are the component's initial state.
 */
export function placedComponent(definition: ComponentDefinition, tag: ComponentTag): PlacedComponent {
  const { data = {}, rotateDeg, componentScale, crop, badge, defaultFont } = definition;
  const position = definition.position ?? readPosition(tag.position);
  const { x, y } = position?.home ?? { x: position?.offsetX, y: position?.offsetY };
  const own: Values = {};
  for (const [name, field] of Object.entries(data)) if (field.isOwn) own[name] = field.applyFont ?? field.default;
  // The font is also stored among the values, where the workbench looks for fonts that have to be downloaded.
  const font = own.font ?? data.font?.applyFont ?? defaultFont;
  return {
    name: tag.name ?? '',
    definition,
    ...(tag.type === 'html' && { isElement: true }),
    values: { ...own, ...(font && { font }) },
    offset: { x: numberOf(x), y: numberOf(y) },
    angle: numberOf(rotateDeg?.angle ?? parseFloat(tag.rotate ?? '')),
    scale: numberOf(componentScale) || 1,
    ...(crop && { crop }),
    ...(badge && { badge }),
    tag,
  };
}

/** Returns the size that a template's layout gives to a component whose drawing has none of its own. */
export function roomOf({ definition: { viewbox, data = {} }, tag }: PlacedComponent): Partial<Viewbox> | undefined {
  const sides = (['width', 'height'] as const).filter((side) => Number(tag[side]) && !viewbox && !(side in data));
  return sides.length > 0 ? Object.fromEntries(sides.map((side) => [side, Number(tag[side])])) : undefined;
}

/**
 * Returns the factor by which a component's drawing is scaled. An element's drawing is also fitted to the box in its
 * tag.
 */
export function drawnScale({ definition: { viewbox }, tag, scale }: PlacedComponent): number {
  const width = Number(tag.width);
  return scale * (viewbox?.width && width ? width / viewbox.width : 1);
}
