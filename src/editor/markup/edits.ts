/** Pure functions for all permanent changes to a document. They return the changed document. */
import type { ComponentDefinition, DataField, TemplateBody, Viewbox } from '@/api/catalogue';
import { isSameVerse } from '@/models/isSameVerse';
import type { Shades } from '@/platform/pictureShades.types';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import type { MarkupElement } from '@/templates/markup/tree';
import { deepCopy, entryOf, isSame } from '@/templates/plainRecords';

import { withoutRoundingError } from '../layout/lengths';
import type { Point } from '../layout/rotation';
import type { Side } from '../workbench/Workbench';
import { canvasName, type PlacedComponent, type Values, type MarkupDocument, type MarkupPicture } from './document';
import { boxFor, colorOn, drawnScale, elementToPlace, isSignature, placedComponent, tintWhite } from './elements';
import { isColumn } from './fittedWords';
import { addBox, boxOf, tagIn } from './layers';
import { authorLine } from './moment';
import { openDocument } from './openDocument';
import { leftPageOf, notesOf, verseOf, withLeftTexts } from './ownWords';
import { enlarge, fitToPicture, isDefaultTemplate, isWhole, mostOf, scaleOf } from './size';
import { takesSentence, withVerse } from './verse';

export function changeComponent(
  document: MarkupDocument,
  name: string,
  change: Partial<PlacedComponent>,
): MarkupDocument {
  const component = entryOf(document.components, name);
  if (!component) return document;
  return { ...document, components: { ...document.components, [name]: { ...component, ...change } } };
}

/** Deletes a component. Its box stays in the layout, empty. */
export function removeComponent(document: MarkupDocument, name: string): MarkupDocument {
  const { [name]: _, ...components } = document.components;
  return { ...document, components };
}

/**
 * Changes data entries of a component. `componentScale` sets the size of the whole component, `verse` is a sentence
 * from the library.
 */
export function changeValues(
  document: MarkupDocument,
  name: string,
  { componentScale, verse, ...given }: Values,
): MarkupDocument {
  if (name === canvasName) return changeCanvas(document, given);
  if (verse && entryOf(document.components, name))
    return changeValues(withVerse(document, name, verse), name, { componentScale, ...given });
  const component = entryOf(document.components, name);
  if (!component) return document;
  const { sentenceContent, sentenceAuthor, ...values } = given;
  const isOfPage = sentenceContent !== undefined || sentenceAuthor !== undefined;
  return changeComponent(isOfPage ? changeSentence(document, component, given) : document, name, {
    ...(componentScale && { scale: componentScale }),
    values: { ...component.values, ...values },
  });
}

/**
 * Changes the page's sentence, and with it all components that show it. `sentenceContent` and `sentenceAuthor` are the
 * data entries for the page's sentence.
 */
function changeSentence(
  document: MarkupDocument,
  { definition: { data = {} } }: PlacedComponent,
  change: Values,
): MarkupDocument {
  const {
    content = data.sentenceContent?.default,
    author = data.sentenceAuthor?.default,
    source,
  } = document.sentence ?? {};
  const { sentenceContent = content } = change;
  const isSame = !content || isSameVerse(sentenceContent ?? '', content);
  const { sentenceAuthor = isSame ? authorLine({ author, source }) : '' } = change;
  return { ...document, sentence: { content: sentenceContent, author: sentenceAuthor } };
}

/** Changes the values of a text within a component's drawing. */
export function changeText(document: MarkupDocument, name: string, text: string, values: Values): MarkupDocument {
  const { texts = {} } = document.components[name] ?? {};
  return changeComponent(document, name, { texts: { ...texts, [text]: { ...texts[text], ...values } } });
}

export interface CanvasChange {
  adjustWidth?: number;
  adjustHeight?: number;
  backgroundColor?: string;
}

export function changeCanvas(document: MarkupDocument, { backgroundColor, ...room }: CanvasChange): MarkupDocument {
  const colour = backgroundColor ? { canvasBackground: backgroundColor } : {};
  const changed = enlarge({ ...document, template: { ...document.template, ...room, ...colour } });
  return keptOnPhoto(changed, document.template.viewbox);
}

/** Moves components together with the photo, which stays in the centre when the canvas gets another size. */
function keptOnPhoto(document: MarkupDocument, before?: Partial<Viewbox>): MarkupDocument {
  const { viewbox } = document.template;
  if (!isWhole(before) || !isWhole(viewbox)) return document;
  const [right, down] = [(viewbox.width - before.width) / 2, (viewbox.height - before.height) / 2];
  if (right === 0 && down === 0) return document;
  const components = mapComponents(document, (component) => {
    const { style = '' } = boxOf(document.layout, component.name)?.attributes ?? {};
    // Boxes whose style refers to the space around the photo (`{adjustWidth}`, `{adjustHeight}`) move automatically.
    if (component.tag.draggable === 'false' || !style.includes('absolute') || style.includes('{adjust'))
      return component;
    const { x, y } = component.offset;
    const offset = {
      x: x + (style.includes('right:') ? -right : right),
      y: y + (style.includes('bottom:') ? -down : down),
    };
    return { ...component, offset };
  });
  return { ...document, components };
}

/**
 * Adds an element to the page, as the last one in `components`. Returns the same document if the page can contain only
 * one such element and already has it. `shades` is the brightness of the page, if known.
 */
export function addElement(document: MarkupDocument, element: ComponentDefinition, shades?: Shades): MarkupDocument {
  const { name = '', reusable } = element;
  if (reusable === false && entryOf(document.components, name)) return document;
  const scale = scaleOf(document);
  const left = reusable === false && boxOf(document.layout, name);
  if (left) {
    const placed = placedComponent(element, tagIn(left).attributes);
    return withComponent(document, isDefaultTemplate(document) ? inOtherUnits(placed, 1 / scale) : placed);
  }
  const copy = elementToPlace(element, { isDefaultTemplate: isDefaultTemplate(document), scale });
  const { viewbox, elementDefaultColor } = document.template;
  const color = elementDefaultColor ?? (shades && viewbox && colorOn(shades, copy, viewbox, scale));
  if (color) tintWhite(copy, color);
  const box = boxFor(copy, scale, color);
  const placed = place(document, copy, box);
  return copy.align ? placed : besideOthers(placed, copy.name!, box);
}

/**
 * Shifts a new element if another one still lies at the position where all new elements are placed, so that it doesn't
 * cover that one.
 */
function besideOthers(document: MarkupDocument, name: string, { attributes: { style } }: MarkupElement) {
  const { layout, components } = document;
  const { [name]: added, ...others } = components;
  const lying = Object.values(others).filter((other) => boxOf(layout, other.name)?.attributes.style === style);
  let offset = added?.offset;
  while (lying.some((other) => isSame(other.offset, offset)))
    offset = { x: offset.x + copyDistance, y: offset.y + copyDistance };
  return changeComponent(document, name, { offset });
}

function place(
  document: MarkupDocument,
  definition: ComponentDefinition,
  box: ReturnType<typeof boxFor>,
): MarkupDocument {
  const layout = addBox(document.layout, box);
  if (layout === document.layout) return document;
  return withComponent({ ...document, layout }, placedComponent(definition, tagIn(box).attributes));
}

const withComponent = (document: MarkupDocument, component: PlacedComponent): MarkupDocument => ({
  ...document,
  components: { ...document.components, [component.name]: component },
});

/** How far a copy is shifted to the right and down, in units of the view box. */
const copyDistance = 20;

/**
 * Copies a component. The copy lies next to the original, on top of all other components. `home` is the position on the
 * page that the layout gives to the original.
 */
export function duplicateComponent(document: MarkupDocument, name: string, home?: Point): MarkupDocument {
  const original = document.components[name];
  const box = boxOf(document.layout, name);
  if (!original || !box) return document;
  const { definition, offset, values, verse, seen, texts = {}, angle, scale, crop, badge } = original;
  const baseName = definition.name?.replace(/(^|\D)\d{5,}$/, '$1') || 'clone';
  // The copy has the colour of the original, and not the default colour for new elements.
  const element = { ...definition, name: baseName, reusable: true, isDefault: false, ignoreDefaultColor: true };
  const copy = elementToPlace(element, { isDefaultTemplate: false, scale: 1 });
  // The names of the texts in a drawing contain the name of their component.
  const renamed = (text: string) => text.replace(name, () => copy.name!);
  copy.subComponentData = copy.subComponentData?.map((text) => ({ ...text, component: renamed(text.component) }));

  const align = original.tag.align as ComponentDefinition['align'];
  const fresh = boxFor({ ...copy, align }, scaleOf(document));
  const hangs = /position\s*:\s*absolute/.test(box.attributes.style ?? '');
  const attributes = {
    ...tagIn(box).attributes,
    ...tagIn(fresh).attributes,
    ...(takesSentence(original) && { enablesentence: 'true' }),
  };
  const tag = { ...tagIn(fresh), attributes };
  const style = hangs
    ? box.attributes.style
    : home
      ? `position:absolute;top:${home.y};left:${home.x}`
      : fresh.attributes.style;
  const placed = place(document, copy, { ...fresh, attributes: { ...fresh.attributes, style }, children: [tag] });
  const moved = { x: offset.x + copyDistance, y: offset.y + copyDistance };
  return changeComponent(placed, copy.name!, {
    offset: moved,
    values,
    verse,
    seen,
    texts: Object.fromEntries(Object.entries(texts).map(([text, written]) => [renamed(text), written])),
    angle,
    scale,
    crop,
    badge,
  });
}

// ------------------------------------------------------------ changes to the whole page

/**
 * Replaces the photo. Frames show the new photo uncropped, and its own colours and camera settings replace those of the
 * old one.
 */
export function changePicture(document: MarkupDocument, picture: MarkupPicture): MarkupDocument {
  const components = mapComponents(document, (component) => {
    const { crop, values, seen = {}, definition } = component;
    const isOfPhoto = (name: string) => {
      const usual: unknown = definition.data?.[name]?.default;
      return name === 'exif' || (typeof usual === 'string' && usual.includes('{dominantColor'));
    };
    const around = Object.entries(seen).filter(([name]) => !isOfPhoto(name));
    const isWhole = !crop || values.componentImage;
    const isElsewhere = around.length === Object.keys(seen).length;
    if (isWhole && isElsewhere) return component;
    return {
      ...component,
      ...(!isWhole && { crop: undefined }),
      ...(!isElsewhere && { seen: Object.fromEntries(around) }),
    };
  });
  return fitted({ ...document, components, picture });
}

const mapComponents = ({ components }: MarkupDocument, change: (component: PlacedComponent) => PlacedComponent) =>
  Object.fromEntries(Object.entries(components).map(([name, component]) => [name, change(component)]));

/**
 * Adapts the page to the photo's proportions and number of pixels, which determine the units of the view box.
 * Components keep their size on the screen and their position on the photo.
 */
function fitted(before: MarkupDocument): MarkupDocument {
  const document = fitToPicture(before);
  const factor = scaleOf(before) / scaleOf(document);
  const [from, to] = [before.template.viewbox, document.template.viewbox];
  if (from === to || !to) return document;
  const wider = isWhole(from) ? { x: to.width / from.width, y: to.height / from.height } : { x: 1, y: 1 };
  const { adjustWidth = 0, adjustHeight = 0 } = document.template;
  const components = mapComponents(document, (component) => {
    const { isElement, name, offset } = component;
    // The signature is aligned to the corner of the canvas. The space between that corner and the photo stays the same.
    const [right, below] = isSignature(name) ? [adjustWidth / 2, adjustHeight / 2] : [0, 0];
    const moved = {
      ...component,
      offset: { x: scaledBeyond(right, offset.x, wider.x), y: scaledBeyond(below, offset.y, wider.y) },
    };
    return isElement ? inOtherUnits(moved, factor) : moved;
  });
  return { ...document, components };
}

/** Scales a negative offset without its first `room` units. */
function scaledBeyond(room: number, offset: number, factor: number): number {
  const within = Math.min(Math.max(offset, -room), 0);
  return within + (offset - within) * factor;
}

const lengths = ['imageSize', 'size', 'width', 'height'];

function inOtherUnits(component: PlacedComponent, factor: number): PlacedComponent {
  if (Math.abs(factor - 1) < 0.01) return component;
  const { definition } = component;
  const { data = {}, fields = [] } = definition;
  const { templateScale } = data;
  const scaled: PlacedComponent = {
    ...component,
    definition: {
      ...definition,
      data: {
        ...data,
        ...(templateScale && { templateScale: { ...templateScale, default: templateScale.default / factor } }),
      },
      fields: fields.map((field) =>
        lengths.includes(field.name)
          ? { ...field, min: field.min && field.min * factor, max: field.max && field.max * factor }
          : field,
      ),
    },
  };
  return { ...scaled, ...grown(scaled, factor) };
}

/**
 * Adds the page's sentence to the default template, where it is an element on the photo. Other templates have a
 * component for it.
 */
function withDefaultSentence(document: MarkupDocument): MarkupDocument {
  const { template, sentence, components } = document;
  const hasOne = Object.values(components).some(({ definition }) => definition.isDefault);
  if (!isDefaultTemplate(document) || template.ignoreDefaultSentence || !sentence?.content || hasOne) return document;
  return addElement(document, { ...deepCopy(ElementRegistry.Sentence), isDefault: true });
}

/**
 * Identifies a template among those that the user has tried. Returns an empty string if nothing identifies it. Templates
 * from some servers have no `templateId`, and several of them can have the same name.
 */
const keyOf = ({ templateId, id, name }: TemplateBody) => String(templateId || (id && `id-${id}`) || name || '');

/**
 * Replaces the template. The photo and the user's text are transferred as far as the new template has a place for them.
 * If the user returns to a template, the page also shows what they had written there. Choosing the open template again
 * starts anew. Elements that the user added to the old template are removed.
 */
export function changeTemplate(document: MarkupDocument, template: TemplateBody): MarkupDocument {
  const fresh = startDocument({ template, picture: document.picture, sentence: verseOf(document) });
  const [open, chosen] = [document.template, template].map(keyOf);
  const isOther = chosen !== open;
  const leftPages = isOther && open ? { ...document.leftPages, [open]: leftPageOf(document) } : document.leftPages;
  const left = isOther && chosen ? entryOf(document.leftPages, chosen) : undefined;
  const page = left ? withLeftTexts(fresh, left) : fresh;

  // Notes that haven't changed since then are on the page already. Several components can have one of the same name, but
  // with another text.
  const known = left ? notesOf(page) : {};
  const notes = Object.entries(notesOf(document)).filter(([name, text]) => text !== entryOf(known, name));
  const components = mapComponents(page, (component) => {
    const fitting = notes.filter(([name]) => component.definition.data?.[name]);
    return { ...component, values: { ...component.values, ...Object.fromEntries(fitting) } };
  });
  return { ...page, components, leftPages };
}

/** Creates the document that an editor opens with. In drafts, the photo keeps the size that it was saved with. */
export function startDocument(opening: Parameters<typeof openDocument>[0]): MarkupDocument {
  const opened = openDocument(opening);
  const isFitted = opening.isDraft && opened.template.originViewbox;
  return withDefaultSentence(isFitted ? opened : fitted(opened));
}

/**
 * Returns the lengths of a text for another font size. Its line breaks stay the same as long as the lines fit on the
 * page. `room` is the distance from the text to the edges of the page, `shown` contains the text's current values.
 */
export function wordsOfSize(
  { html = '' }: ComponentDefinition,
  size: number,
  shown: Values,
  room: Partial<Viewbox> = {},
): Values {
  const by = size / shown.size;
  const has = (name: string) => Boolean(Number(shown[name]));
  // The left and right padding of the text box together.
  const padding = /padding:(10|{compute)/.test(html) ? 20 : 0;
  function lengthOf(side: 'width' | 'height'): number {
    const [length, edge] = [shown[side], room[isColumn(html, shown) ? 'height' : side] ?? Infinity];
    // A text that reaches the edge of the page keeps its width, so that smaller characters undo the line breaks that
    // the edge has caused.
    if (length >= edge - 1) return length;
    return withoutRoundingError(Math.min((length - padding) * by + padding, edge));
  }
  const sides = (['width', 'height'] as const).filter(has);
  return {
    size,
    ...Object.fromEntries(
      ['letterSpacing', 'lineHeight'].filter(has).map((name) => [name, withoutRoundingError(shown[name] * by)]),
    ),
    ...Object.fromEntries(sides.map((side) => [side, lengthOf(side)])),
  };
}

const defaults = (data: Record<string, DataField> = {}): Values =>
  Object.fromEntries(Object.entries(data).map(([name, field]) => [name, field.default]));

/**
 * Returns the sides of a component that the user can drag separately. Components without such sides are only resized as
 * a whole.
 */
export const sidesOf = ({ definition: { type, adjustable = type === 'image', data = {} } }: PlacedComponent): Side[] =>
  (['width', 'height'] as const).filter((side) => adjustable && side in data);

const leastSide = 20;

/**
 * Lengthens one side of a box by `distance`, in the units of its drawing. The opposite edge stays in place, also if the
 * box is rotated.
 */
export function resized(document: MarkupDocument, name: string, side: Side, distance: number): MarkupDocument {
  const component = document.components[name];
  const { definition, values, offset, angle } = component;
  const field = definition.fields?.find((each) => each.name === side);
  const { width = 0, height = 0 } = document.template.viewbox ?? {};
  const most = (field && mostOf(field, { width, height })) ?? Infinity;
  const before = Number(values[side] ?? definition.data?.[side].default);
  const length = Math.round(Math.min(Math.max(before + distance, field?.min ?? 0, leastSide), most));

  const half = ((length - before) * drawnScale(component)) / 2;
  const turn = (angle * Math.PI) / 180;
  const [along, across] = [half * (Math.cos(turn) - 1), half * Math.sin(turn)];
  const shift = side === 'width' ? { x: along, y: across } : { x: -across, y: along };
  return changeComponent(document, name, {
    values: { ...values, [side]: length },
    offset: { x: offset.x + shift.x, y: offset.y + shift.y },
  });
}

export const hasWords = ({ data = {} }: ComponentDefinition) => 'size' in data && 'letterSpacing' in data;

/**
 * Returns how a pinch changes a component: its font size or picture size if it has one, otherwise the scale of the
 * whole component. `wordsOf` returns the lengths of a text that belong to a font size.
 */
export function grown(
  { definition, values, scale, tag }: PlacedComponent,
  factor: number,
  shown: Values = { ...defaults(definition.data), ...values },
  wordsOf = (size: number) => wordsOfSize(definition, size, shown),
): Partial<PlacedComponent> {
  const { data = {}, fields = [], viewbox, scalable } = definition;
  const enlarged = (name: string) => {
    const { min = 1, max = Infinity } = fields.find((field) => field.name === name) ?? {};
    return Math.round(Math.min(Math.max(Number(shown[name]) * factor, min), max));
  };
  if (hasWords(definition)) return { values: { ...values, ...wordsOf(enlarged('size')) } };
  const names = lengths.filter((name) => name in data);
  if (names.length === 0 || (viewbox && tag.width && scalable !== false))
    return { scale: Math.min(Math.max(scale * factor, 0.2), 5) };
  return { values: { ...values, ...Object.fromEntries(names.map((name) => [name, enlarged(name)])) } };
}
