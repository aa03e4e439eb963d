/**
 * Converts a document into the draft that is stored: a template in which everything that the user changed is the new
 * default.
 */
import type { ComponentDefinition, DataField, WatermarkData } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import type { MarkupDraft } from '@/templates/draftRecords';
import { type MarkupNode, writeMarkup } from '@/templates/markup/tree';
import { entryOf } from '@/templates/plainRecords';

import type { PlacedComponent, MarkupDocument, MarkupPicture } from './document';
import { isSignature } from './elements';
import { boxesOf, boxOf, replaceNode, tagIn } from './layers';
import { type Moment, surroundingsOf, toldBy, userValues } from './moment';
import { standingStyle, withWebPictures } from './otherVersions';
import { verseOf } from './ownWords';
import { keptText } from './texts';
import { fillDefault, fontOf, valuesOf } from './values';

/** Creates a draft, which records the day, place and weather that the picture shows. */
export function draftOf(document: MarkupDocument, moment: Moment): MarkupDraft {
  const { template, components, picture, leftPages } = document;
  const sentence = verseOf(document);
  const kept = Object.values(components).map((component): [PlacedComponent, ComponentDefinition] => [
    component,
    keptDefinition(component, document, moment),
  ]);
  const own = kept.filter(([{ isElement }]) => !isElement);
  const added = kept.filter(([{ isElement }]) => isElement);
  return {
    template: {
      ...template,
      html: writeMarkup(keptLayout(document)),
      components: Object.fromEntries(own.map(([{ name }, definition]) => [name, definition])),
      adjustWidth: template.adjustWidth ?? 0,
      adjustHeight: template.adjustHeight ?? 0,
      ...(picture && { defaultImage: keptPicture(picture) }),
      ...(sentence && { sentence }),
      watermarkData: signatureOf(document, moment),
      ignoreDefaultSentence: true,
    },
    elements: added.map(([component, definition]) => inPlace(component, definition, document)),
    predefinedElements: [],
    ...(leftPages && { leftPages }),
  };
}

/** The photo without the metadata that its camera wrote (EXIF). */
const keptPicture = ({ uri, width, height, dominantColors }: MarkupPicture): MarkupPicture => ({
  uri,
  width,
  height,
  ...(dominantColors && { dominantColors }),
});

/**
 * Returns the layout with the final positions of the elements that the user added, and without the boxes of deleted
 * components.
 */
const keptLayout = (document: MarkupDocument): MarkupNode[] =>
  boxesOf(document.layout).reduce((nodes, { name, element }) => {
    const component = entryOf(document.components, name);
    if (!component) return replaceNode(nodes, element);
    if (!component.isElement) return nodes;
    const { style = '' } = element.attributes;
    const attributes = { ...element.attributes, style: standingStyle(document, component, style) };
    // The element's definition contains its colour.
    const { 'default-color': _, ...tag } = tagIn(element).attributes;
    const children = [{ ...tagIn(element), attributes: tag }];
    return replaceNode(nodes, element, { ...element, attributes, children });
  }, document.layout);

/**
 * Returns the definition of an element that the user added. The layout already contains its box with the final
 * position, so the offset is 0.
 */
function inPlace(
  component: PlacedComponent,
  definition: ComponentDefinition,
  document: MarkupDocument,
): ComponentDefinition {
  const { style = '' } = boxOf(document.layout, component.name)?.attributes ?? {};
  const { x, y } = component.offset;
  const home = standingStyle(document, component, style) === style ? undefined : { style, x, y };
  const position = home && !isSignature(component.name) ? { offsetX: 0, offsetY: 0 } : definition.position!;
  return { ...definition, ignoreAppend: true, position: { ...position, ...(home && { home }) } };
}

/** Returns the names that occur in the placeholders and conditions of a string. */
const namesIn = (text: unknown): string[] =>
  typeof text === 'string'
    ? (text.match(/\{[^}]*|\bif="[^"]*/g) ?? []).flatMap((part) => part.match(/\w+/g) ?? [])
    : [];

function keptDefinition(component: PlacedComponent, document: MarkupDocument, moment: Moment): ComponentDefinition {
  const { definition, name, offset, angle, scale, values, crop, badge, texts = {} } = component;
  const shown = valuesOf(component, document, moment);
  const { date, place } = moment;
  const told = toldBy(moment);
  // Returns the names of day, place and weather values in a string, without those for which the component has a data
  // entry of its own.
  const toldIn = (text: unknown, key?: string) =>
    namesIn(text).filter((name) => told.has(name) && (name === key || !definition.data?.[name]));
  const filled = (text: unknown) => fillDefault(component, { document, moment }, text);
  // If the markup itself refers to the day, the place or the weather, the current value is stored as a data entry. When
  // the draft is opened again, that entry takes precedence over the value of the new day.
  const namedByMarkup = [...new Set(toldIn(definition.html))].flatMap((name): [string, DataField][] => {
    const value = `{${name}}`;
    const shown = filled(value);
    // Some placeholders only work in the defaults of data entries, and stay unfilled in markup.
    return shown === value ? [] : [[name, { default: shown, isAdded: true, isSeen: true, usual: { shown, value } }]];
  });
  const surroundings = { ...surroundingsOf(moment, document.picture), ...component.seen };
  const ofUser = userValues();
  const keep = ([key, field]: [string, DataField]): [string, DataField] => {
    const isOwn = Object.hasOwn(values, key);
    if (field.type === 'font') {
      const font = key === 'font' ? fontOf(component) : (values[key] ?? field.applyFont ?? field.default);
      const isFile = typeof font === 'object' && font.file;
      return [
        key,
        {
          ...field,
          ...(isFile ? { applyFont: font } : { default: keyOf(font), applyFont: undefined }),
          ...(isOwn && { isOwn }),
        },
      ];
    }
    const { isSeen: _isSeen, usual: _usual, ...rest } = field;
    if (isOwn) return [key, { ...rest, default: values[key], isOwn }];
    // The user's name, QR code and logo come from the account, also when the draft is opened again.
    if (Object.hasOwn(ofUser, key)) return [key, rest];
    const isTold = !field.dataType && toldIn(shown[key], key).length > 0;
    const said = isTold ? filled(shown[key]) : shown[key];
    const isSeen = isTold || Object.hasOwn(surroundings, key);
    // Font sizes and column lengths that were reduced to fit are calculated again when the draft is opened.
    const isFitted = typeof said === 'number' && said !== field.default;
    const usual = { shown: said, value: field.default ?? '' };
    return [key, { ...rest, default: said, ...(isSeen && { isSeen }), ...((isSeen || isFitted) && { usual }) }];
  };
  const changed = Object.entries(texts).map(([text, data]) => ({
    component: text,
    data: { ...keptText(definition, text), ...data },
  }));
  const others = (definition.subComponentData ?? []).filter(({ component: text }) => !texts[text]);
  return withWebPictures({
    ...definition,
    // Other components may refer to a component of the template by the name in its definition.
    name: component.isElement ? name : (definition.name ?? name),
    data: Object.fromEntries([...Object.entries(definition.data ?? {}).map(keep), ...namedByMarkup]),
    position: { offsetX: offset.x, offsetY: offset.y },
    rotateDeg: { angle },
    componentScale: scale,
    // If several entries exist for a text, other versions of the app use the first one.
    subComponentData: [...changed, ...others],
    // The position and zoom of the picture. Undefined if the photo was replaced, which removes the crop that an earlier
    // draft stored in the definition.
    crop,
    ...(/<svg\b/.test(definition.html ?? '') && {
      badge: { ...badge, seen: { day: Number(date), place, ...badge?.seen } },
    }),
    ...(component.isElement && { ignoreDefaultColor: true }),
  });
}

/**
 * Returns the key of a font that is bundled with the app, because its font family differs between versions of the app.
 */
const keyOf = (font?: FontRecord | string) =>
  typeof font === 'object' && font.isLocal && font.fontName ? font.fontName : font;

function signatureOf(document: MarkupDocument, moment: Moment): WatermarkData | undefined {
  const signature = Object.values(document.components).find(({ name }) => isSignature(name));
  if (!signature) return undefined;
  const { definition, values, offset, angle, scale } = signature;
  const valueOf = (name: string) => values[name] ?? definition.data?.[name]?.default;
  return {
    size: valueOf('size'),
    color: valuesOf(signature, document, moment).color,
    opacity: valueOf('opacity'),
    font: keyOf(fontOf(signature)),
    position: { offsetX: offset.x, offsetY: offset.y },
    rotateDeg: { angle },
    componentScale: scale,
  };
}
