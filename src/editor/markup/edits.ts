/** Every lasting change of a document: from the one before to the one after it. */
import type { ComponentDefinition, DataField, TemplateBody, Viewbox } from '@/api/catalogue';
import { isSameVerse } from '@/models/isSameVerse';
import type { Shades } from '@/platform/pictureShades.types';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import type { MarkupElement } from '@/templates/markup/tree';
import { deepCopy, isSame } from '@/templates/plainRecords';

import type { Point } from '../layout/rotation';
import type { Side } from '../workbench/Workbench';
import { canvasName, type PlacedComponent, type Values, type MarkupDocument, type MarkupPicture } from './document';
import { boxFor, colorOn, drawnScale, elementToPlace, placedComponent, tintWhite } from './elements';
import { isColumn } from './fittedWords';
import { addBox, boxOf, tagIn } from './layers';
import { authorLine } from './moment';
import { openDocument } from './openDocument';
import { notesOf, verseOf } from './ownWords';
import { enlarge, fitToPicture, isDefaultTemplate, isWhole, mostOf, scaleOf } from './size';
import { takesSentence, withVerse } from './verse';

export function changeComponent(
  document: MarkupDocument,
  name: string,
  change: Partial<PlacedComponent>,
): MarkupDocument {
  const component = document.components[name];
  if (!component) return document;
  return { ...document, components: { ...document.components, [name]: { ...component, ...change } } };
}

/** Its box in the layout stays empty. */
export function removeComponent(document: MarkupDocument, name: string): MarkupDocument {
  const { [name]: _, ...components } = document.components;
  return { ...document, components };
}

/** The data entries of a component; `componentScale` is its size as a whole, `verse` a sentence from the library. */
export function changeValues(
  document: MarkupDocument,
  name: string,
  { componentScale, verse, ...given }: Values,
): MarkupDocument {
  if (name === canvasName) return changeCanvas(document, given);
  if (verse && document.components[name])
    return changeValues(withVerse(document, name, verse), name, { componentScale, ...given });
  const component = document.components[name];
  if (!component) return document;
  const { sentenceContent, sentenceAuthor, ...values } = given;
  const isOfPage = sentenceContent !== undefined || sentenceAuthor !== undefined;
  return changeComponent(isOfPage ? changeSentence(document, component, given) : document, name, {
    ...(componentScale && { scale: componentScale }),
    values: { ...component.values, ...values },
  });
}

/** These entries are the page's sentence: all components that show it change with it. */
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

/** A text inside a component's drawing. */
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

/** The photo stays in the middle of a canvas of another size, and what lies on it stays there. */
function keptOnPhoto(document: MarkupDocument, before?: Partial<Viewbox>): MarkupDocument {
  const { viewbox } = document.template;
  if (!isWhole(before) || !isWhole(viewbox)) return document;
  const [right, down] = [(viewbox.width - before.width) / 2, (viewbox.height - before.height) / 2];
  if (right === 0 && down === 0) return document;
  const components = mapComponents(document, (component) => {
    const { style = '' } = boxOf(document.layout, component.name)?.attributes ?? {};
    // Boxes that reckon with the room around the photo move by themselves.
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
 * The added component is the last one in `components`. Nothing changes when there may be only one and it is there.
 * `shades`: how light the page is, as far as that is known.
 */
export function addElement(document: MarkupDocument, element: ComponentDefinition, shades?: Shades): MarkupDocument {
  const { name = '', reusable } = element;
  if (reusable === false && document.components[name]) return document;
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

/** New things begin at one place: the next one leaves in sight what still lies there. */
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

/** Units to the right and down from what was there. */
const copyDistance = 20;

/** A copy lies beside the original, above everything else. `home`: where the layout has the original on the page. */
export function duplicateComponent(document: MarkupDocument, name: string, home?: Point): MarkupDocument {
  const original = document.components[name];
  const box = boxOf(document.layout, name);
  if (!original || !box) return document;
  const { definition, offset, values, verse, seen, texts = {}, angle, scale, crop, badge } = original;
  const baseName = definition.name?.replace(/(^|\D)\d{5,}$/, '$1') || 'clone';
  // Its colour is that of the original.
  const element = { ...definition, name: baseName, reusable: true, isDefault: false, ignoreDefaultColor: true };
  const copy = elementToPlace(element, { isDefaultTemplate: false, scale: 1 });
  // The texts of a drawing are called by its component.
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

// ------------------------------------------------------------ what the whole page is about

/** Another photo lies in its frames as a whole. */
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

/** Photos differ in their pixels, and so do the units of the page. What lies on it stays as large on the screen, and where it was. */
function fitted(before: MarkupDocument): MarkupDocument {
  const document = fitToPicture(before);
  const factor = scaleOf(before) / scaleOf(document);
  const [from, to] = [before.template.viewbox, document.template.viewbox];
  if (from === to || !to) return document;
  const wider = isWhole(from) ? { x: to.width / from.width, y: to.height / from.height } : { x: 1, y: 1 };
  const components = mapComponents(document, (component) => {
    const { isElement, offset } = component;
    const moved = { ...component, offset: { x: offset.x * wider.x, y: offset.y * wider.y } };
    return isElement ? inOtherUnits(moved, factor) : moved;
  });
  return { ...document, components };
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

/** The default template has the sentence on the picture; other templates have a place for it. */
function withDefaultSentence(document: MarkupDocument): MarkupDocument {
  const { template, sentence, components } = document;
  const hasOne = Object.values(components).some(({ definition }) => definition.isDefault);
  if (!isDefaultTemplate(document) || template.ignoreDefaultSentence || !sentence?.content || hasOne) return document;
  return addElement(document, { ...deepCopy(ElementRegistry.Sentence), isDefault: true });
}

/** Takes another template. Picture and words stay as far as it has places for them, what was added to the old one goes. */
export function changeTemplate(document: MarkupDocument, template: TemplateBody): MarkupDocument {
  const fresh = startDocument({ template, picture: document.picture, sentence: verseOf(document) });
  const notes = Object.entries(notesOf(document));
  const components = mapComponents(fresh, (component) => {
    const fitting = notes.filter(([name]) => component.definition.data?.[name]);
    return { ...component, values: { ...component.values, ...Object.fromEntries(fitting) } };
  });
  return { ...fresh, components };
}

/** A document as somebody sees it first. In a draft the photo has the size that it was given. */
export function startDocument(opening: Parameters<typeof openDocument>[0]): MarkupDocument {
  const opened = openDocument(opening);
  const isFitted = opening.isDraft && opened.template.originViewbox;
  return withDefaultSentence(isFitted ? opened : fitted(opened));
}

/**
 * The same lines in letters of another size, as long as they fit between here and the edge of the page: that breaks
 * them. `shown`: what the words are drawn from.
 */
export function wordsOfSize(
  { html = '' }: ComponentDefinition,
  size: number,
  shown: Values,
  room: Partial<Viewbox> = {},
): Values {
  const by = size / shown.size;
  const has = (name: string) => Boolean(Number(shown[name]));
  // On both sides together.
  const padding = /padding:(10|{compute)/.test(html) ? 20 : 0;
  function lengthOf(side: 'width' | 'height'): number {
    const [length, edge] = [shown[side], room[isColumn(html, shown) ? 'height' : side] ?? Infinity];
    // Smaller letters get back the lines that the edge has broken.
    if (length >= edge - 1) return length;
    return Math.min((length - padding) * by + padding, edge);
  }
  const sides = (['width', 'height'] as const).filter(has);
  return {
    size,
    ...Object.fromEntries(['letterSpacing', 'lineHeight'].filter(has).map((name) => [name, shown[name] * by])),
    ...Object.fromEntries(sides.map((side) => [side, lengthOf(side)])),
  };
}

const defaults = (data: Record<string, DataField> = {}): Values =>
  Object.fromEntries(Object.entries(data).map(([name, field]) => [name, field.default]));

/** Boxes whose sides can be dragged one by one. Pictures and letters grow as a whole. */
export const sidesOf = ({ definition: { type, adjustable = type === 'image', data = {} } }: PlacedComponent): Side[] =>
  (['width', 'height'] as const).filter((side) => adjustable && side in data);

const leastSide = 20;

/** Makes one side of a box longer by so many of its units. The opposite edge stays where it is, also in a turned box. */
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

/** What a pinch makes of a component: larger letters or pictures where it has such values, else a larger whole. */
export function grown(
  { definition, values, scale, tag }: PlacedComponent,
  factor: number,
  shown: Values = { ...defaults(definition.data), ...values },
  room?: Partial<Viewbox>,
): Partial<PlacedComponent> {
  const { data = {}, fields = [], viewbox, scalable } = definition;
  const enlarged = (name: string) => {
    const { min = 1, max = Infinity } = fields.find((field) => field.name === name) ?? {};
    return Math.round(Math.min(Math.max(Number(shown[name]) * factor, min), max));
  };
  if (hasWords(definition)) return { values: { ...values, ...wordsOfSize(definition, enlarged('size'), shown, room) } };
  const names = lengths.filter((name) => name in data);
  if (names.length === 0 || (viewbox && tag.width && scalable !== false))
    return { scale: Math.min(Math.max(scale * factor, 0.2), 5) };
  return { values: { ...values, ...Object.fromEntries(names.map((name) => [name, enlarged(name)])) } };
}
