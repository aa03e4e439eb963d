/**
 * Converts a template, and the elements that the user added to it in earlier sessions, into the document that the
 * editor works on.
 */
import type { ComponentDefinition, DataField, TemplateBody, WatermarkData } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { quietLandscape } from '@/models/pickedPictures';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { usualBadge, usualField } from '@/templates/forOthers';
import {
  findElements,
  type MarkupElement,
  type MarkupNode,
  parseMarkup,
  textOf,
  writeMarkup,
} from '@/templates/markup/tree';
import { withoutPrivatePictures } from '@/templates/outsidePictures';
import { entryOf } from '@/templates/plainRecords';

import type { PlacedComponent, MarkupDocument, MarkupPicture } from './document';
import { boxFor, isSignature, placedComponent } from './elements';
import { fittedWords } from './fittedWords';
import { addBox, boxOf, layersOf, replaceNode, withOwnBoxes, withSlotAbove } from './layers';
import { seenIn } from './moment';
import { canvasScale, isWhole, withPage } from './size';
import { entryFor, givenVerse, hasGivenVerse, isByline } from './verse';

export interface Opening {
  /** A template from the catalogue, or the one that is stored with a draft or a published work. */
  template: TemplateBody;
  /** Elements that were added in earlier sessions. An element without a box in the layout gets one. */
  elements?: ComponentDefinition[];
  predefinedElements?: ComponentDefinition[];
  /** The user's photo. The default is the photo of the template. */
  picture?: MarkupPicture;
  sentence?: SentenceRecord;
  /**
   * Whether an author continues a draft, which keeps the place and weather that it was saved with. In all other
   * templates, users see their own place and weather.
   */
  isDraft?: boolean;
  /** From a draft: what the author had written on other templates. */
  leftPages?: MarkupDocument['leftPages'];
}

export function openDocument({ picture, sentence, isDraft, leftPages, ...outside }: Opening): MarkupDocument {
  const own = picture ?? (isDraft ? outside.template.defaultImage : undefined);
  const { template, ...added } = withoutPrivatePictures(outside, own, isDraft);
  const [elements, predefinedElements] = [added.elements, added.predefinedElements].map(readableList);
  const { components = {}, html = '', ...given } = isDraft ? template : withOwnShape(template);
  const known = [...predefinedElements, ...elements].filter(({ deleted }) => !deleted);
  const byName = Object.fromEntries(known.map((element) => [element.name ?? '', element]));

  const badges: Record<string, ComponentDefinition> = {};
  // Whether the user moved this component in an earlier version of this app. Drafts that contain `pageX`, the position
  // on the screen, come from the company's other apps.
  const haveMoved = (name: string) => {
    const { offsetX, offsetY, pageX } = entryOf(components, name)?.position ?? {};
    return pageX === undefined && Boolean(offsetX || offsetY);
  };
  let layout = withOwnBoxes(withBadges(parseMarkup(String(html)), badges), haveMoved);
  const page = withPage(given, layout);
  const scale = canvasScale(page.viewbox);
  const signature = findElements(layout, 'component').find(({ attributes }) => isSignature(attributes.name));
  for (const element of elements) {
    const isThere =
      element.ignoreAppend || boxOf(layout, element.name ?? '') || (signature && isSignature(element.name));
    if (!element.deleted && !isThere) layout = addBox(layout, boxFor(element, scale, page.elementDefaultColor));
  }

  for (const { name = '', position } of known) {
    const { style } = position?.home ?? {};
    const box = typeof style === 'string' && boxOf(layout, name);
    if (box) layout = replaceNode(layout, box, { ...box, attributes: { ...box.attributes, style } });
  }

  const definitionOf = ({ attributes: { name, type } }: MarkupElement) =>
    (type === 'html' ? entryOf(byName, name) : undefined) ??
    entryOf(components, name) ??
    entryOf(byName, name) ??
    entryOf(badges, name) ??
    builtIn(name);
  const named = findElements(layout, 'component').flatMap((tag): [string, PlacedComponent][] => {
    const definition = tag.attributes.name ? definitionOf(tag) : undefined;
    if (!definition) return [];
    const given = readable(definition);
    const placed = placedComponent(asUsual(given), tag.attributes);
    const component = tag === signature ? withLook(placed, page.watermarkData) : placed;
    return [[component.name, isDraft ? asLeft(component, given) : signedByOthers(component)]];
  });
  const placed = Object.fromEntries(named);
  // In earlier versions, new elements lay behind the photo if it had been moved up.
  const photos = layersOf({ layout, components: placed }).filter(
    ({ name }) => entryOf(components, name)?.type === 'component-image',
  );
  const isSomebodys = isDraft || page.ignoreDefaultSentence;
  return {
    template: page,
    layout: withSlotAbove(layout, photos),
    components: isSomebodys && !sentence ? withOwnWords(placed) : placed,
    picture: picture ?? (page.defaultImage?.uri ? page.defaultImage : quietLandscape),
    sentence: sentence ?? page.sentence,
    ...(leftPages && { leftPages }),
  };
}

/**
 * Removes an author's name that another user typed into the template. The author then belongs to the template's verse,
 * and disappears when the verse is replaced.
 */
function signedByOthers(component: PlacedComponent): PlacedComponent {
  const { [entryFor(component, 'sentence-source') ?? '']: _, ...values } = component.values;
  return { ...component, values };
}

/**
 * Stores with each component the verse that its draft or work shows, so that the page's original sentence doesn't
 * replace it.
 */
function withOwnWords(components: MarkupDocument['components']): MarkupDocument['components'] {
  const said = Object.entries(components).map(([name, component]): [string, PlacedComponent] => {
    const verse = givenVerse(component, {});
    return [name, verse.content === undefined && verse.author === undefined ? component : { ...component, verse }];
  });
  const opened = { components: Object.fromEntries(said) };
  // An author's name may be left on a page whose verse was deleted. It is stored like text that the user has typed,
  // because it would disappear otherwise.
  const alone = said.filter(([, component]) => isByline(component) && !hasGivenVerse(component, opened));
  for (const [name, component] of alone) {
    const values = { [entryFor(component, 'sentence-source')!]: component.verse?.author, ...component.values };
    opened.components[name] = { ...component, values };
  }
  return opened.components;
}

/**
 * Converts badges (`svg` tags) in the page's own markup into components, so that the document can store what the user
 * changes in them.
 */
function withBadges(nodes: MarkupNode[], badges: Record<string, ComponentDefinition>): MarkupNode[] {
  return nodes.map((node) => {
    if (typeof node === 'string') return node;
    if (node.tag !== 'svg' && node.tag !== 'html') return { ...node, children: withBadges(node.children, badges) };
    const { style = '', ...attributes } = node.attributes;
    const name = `badge-${Object.keys(badges).length + 1}`;
    badges[name] = { html: writeMarkup([{ ...node, tag: 'svg', attributes }]) };
    const place = { name, draggable: 'false', removable: 'false' };
    return { tag: 'div', attributes: { style }, children: [{ tag: 'component', attributes: place, children: [] }] };
  });
}

/**
 * Makes a published work that is based on the default template keep its proportions. The default template itself takes
 * those of the user's photo.
 */
function withOwnShape(template: TemplateBody): TemplateBody {
  if (template.type !== 'default-template' || !isWhole(template.viewbox)) return template;
  const { image } = template.components ?? {};
  const { componentImage } = image?.data ?? {};
  // Older works contain the address of the placeholder landscape where the user's photo (`{image}`) belongs.
  const data = componentImage?.default === quietLandscape.uri && {
    ...image!.data,
    componentImage: { ...componentImage, default: '{image}' },
  };
  return {
    ...template,
    type: null,
    adjustCanvas: 'backgroundColor',
    components: data ? { ...template.components, image: { ...image, data } } : template.components,
  };
}

/**
 * Applies `watermarkData`, in which older drafts store the style and position of the signature. Those drafts add a
 * number to the signature's name.
 */
function withLook(signature: PlacedComponent, look: WatermarkData = {}): PlacedComponent {
  const { position, rotateDeg, componentScale, ...given } = look;
  const { tag, values } = signature;
  const definition = { ...signature.definition, ...(position && { position, rotateDeg, componentScale }) };
  const chosen = Object.entries(given).filter(([, value]) => value !== undefined);
  return { ...placedComponent(definition, tag), values: { ...values, ...Object.fromEntries(chosen) } };
}

/** Restores what a draft recorded of day, place and weather. */
function asLeft(component: PlacedComponent, kept: ComponentDefinition): PlacedComponent {
  const { data = {}, badge } = kept;
  const left = { ...component, seen: seenIn(kept), ...(badge && { badge }) };
  if (Object.values(data).some(({ usual }) => usual)) return left;
  // Earlier versions stored font sizes that had been reduced to fit the text. As values of the user, they aren't
  // reduced a second time.
  const shown = Object.fromEntries(Object.entries(data).map(([name, field]) => [name, field.default]));
  const fitted = Object.keys(fittedWords(kept, shown)).map((name) => [name, shown[name]]);
  return { ...left, values: { ...Object.fromEntries(fitted), ...component.values } };
}

/**
 * Resets data entries and badges that were filled in for another page, for example with its date, to the template's
 * original values.
 */
function asUsual(definition: ComponentDefinition): ComponentDefinition {
  const entries = Object.entries(definition.data ?? {});
  if (!definition.badge && !entries.some(([, { isSeen, usual }]) => isSeen || usual)) return definition;
  const data = Object.fromEntries(entries.map(([name, field]) => [name, usualField(field)]));
  return { ...definition, ...usualBadge(definition), data };
}

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const recordsOf = <Each>(list: Each[] | undefined) => (Array.isArray(list) ? list.filter(isRecord) : []) as Each[];

const numeric =
  /^(width|height|scale|componentScale|min|max|sliderStep|opacity|opacityMin|opacityMax|maxLines|maxLength|room)$/;

/** Converts numbers that some templates contain as strings, because React Native doesn't accept those as lengths. */
const withNumbers = <Value extends object>(record: Value): Value =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      key,
      numeric.test(key) && typeof value === 'string' ? parseFloat(value) || 0 : value,
    ]),
  ) as Value;

/**
 * Converts `<br>` in default texts, which template designers write as in markup, into line breaks. Text that a user has
 * typed stays unchanged.
 */
const withBreaks = (field: DataField): DataField =>
  typeof field.default === 'string' && /<br\s*\/?>/i.test(field.default) && !field.isOwn
    ? { ...field, default: textOf(parseMarkup(field.default)), nl2br: true }
    : field;

/** Removes malformed data entries and controls, because a single one would prevent the whole template from opening. */
function readable(given: ComponentDefinition): ComponentDefinition {
  const definition = withNumbers(given);
  const { name, data, fields, html, crop, viewbox, subComponentData } = definition;
  const entries = isRecord(data) ? Object.entries(data).filter(([, field]) => isRecord(field)) : [];
  const isCrop = isRecord(crop) && [crop.x, crop.y, crop.zoom].every(Number.isFinite);
  return {
    ...definition,
    ...(name !== undefined && { name: String(name) }),
    ...(isRecord(viewbox) && { viewbox: withNumbers(viewbox) }),
    ...(data !== undefined && {
      data: Object.fromEntries(
        entries.map(([key, field]) => [
          key,
          withBreaks({ ...withNumbers(field), default: field.default ?? undefined }),
        ]),
      ),
    }),
    ...(fields !== undefined && {
      fields: recordsOf(fields)
        .map(withNumbers)
        .map((field) => (field.list ? { ...field, list: recordsOf(field.list) } : field)),
    }),
    ...(html !== undefined && { html: typeof html === 'string' ? html : '' }),
    ...(subComponentData !== undefined && {
      subComponentData: recordsOf(subComponentData).filter((text) => isRecord(text.data)),
    }),
    ...(crop !== undefined && { crop: isCrop ? crop : undefined }),
  };
}

const readableList = (list?: ComponentDefinition[]) => recordsOf(list).map(readable);

/**
 * Returns the definition of a component that templates refer to without containing it: the signature, or an element
 * that is bundled with the app.
 */
const builtIn = (name: string) => entryOf(ElementRegistry, isSignature(name) ? 'Watermark' : name);
