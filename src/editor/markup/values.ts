/**
 * Determines the values that a component's markup is filled with. What the user entered or chose takes precedence,
 * followed by the sentence, by day, place and weather, and by the defaults of the component's definition.
 */
import type { DataField, EditorField } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';
import { TemplateHTML } from '@/templates/markup/TemplateHTML';
import { findElements, type MarkupNode } from '@/templates/markup/tree';
import { deepCopy, entryOf } from '@/templates/plainRecords';

import { drawnFont } from '../workbench/documentFonts';
import { withAllowedPictures } from './allowedPictures';
import { canvasName, type PlacedComponent, type Selection, type Values, type MarkupDocument } from './document';
import { columnsOnPage, fittedWords } from './fittedWords';
import { dayOf, type Moment, momentValues, weatherOf } from './moment';
import { colorOnPhoto } from './onPhoto';
import { fillOnPage } from './pageLayout';
import { scaleOf } from './size';
import { textComponent, textName, withTextsApart } from './texts';
import { saidBy } from './verse';

/** Returns the values of all data entries of a component. Defaults in it may still contain placeholders. */
export function valuesOf(component: PlacedComponent, document: MarkupDocument, moment: Moment): Values {
  const { definition, values, tag, seen } = component;
  const around = { ...momentValues(moment, document), ...seen };
  const shown: Values = {};
  for (const [name, field] of Object.entries(definition.data ?? {})) {
    const onPhoto = name === 'color' && colorOnPhoto(component, document, moment);
    // Keep the opacity of the default colour.
    if (onPhoto) shown.color = onPhoto + String(field.default).slice(7);
    else if (name === 'color' && tag['default-color']) shown.color = fillOnPage(document, tag['default-color']);
    else if (field.dataType) shown[name] = saidBy(component, field.dataType, document);
    else shown[name] = entryOf(around, name) ?? defaultOf(field);
  }
  const all = { ...shown, ...values };
  const fitted = 'size' in values ? all : { ...all, ...fittedWords(definition, all), ...values };
  return columnsOnPage(definition, fitted, document.template.viewbox);
}

const defaultOf = (field: DataField) => field.applyFont ?? field.default;

/**
 * The font that a component should have, which may not be downloaded yet. A string is the name of a font that is
 * bundled with the app.
 */
export const fontOf = ({ definition, values }: PlacedComponent): FontRecord | string | undefined =>
  values.font ?? definition.data?.font?.default;

/** Returns the names of all data entries that are fonts, each with its current font. */
export const fontEntries = ({ definition, values }: PlacedComponent): [string, FontRecord | string | undefined][] =>
  Object.entries(definition.data ?? {})
    .filter(([, { type }]) => type === 'font')
    .map(([name, field]) => [name, entryOf(values, name) ?? defaultOf(field)]);

/**
 * Whether a component's text is converted to traditional Chinese characters, because one of its fonts contains no
 * simplified ones. Seals in the seal script show their text as it was typed.
 */
export function isTraditional(component: PlacedComponent): boolean {
  const isSeal = component.definition.html?.includes('<yinzhang');
  return [fontOf(component), ...fontEntries(component).map(([, font]) => font)]
    .map(drawnFont)
    .some(({ traditionalChinese, family }) => traditionalChinese && !(isSeal && Fonts.isSealScript(family)));
}

/** Returns all fonts of a component: its own, and those of its data entries and texts. */
export function fontsIn(component: PlacedComponent): (FontRecord | string | undefined)[] {
  const { definition, texts = {} } = component;
  return [
    fontOf(component),
    ...fontEntries(component).map(([, font]) => font),
    ...[...(definition.subComponentData ?? []).map(({ data }) => data), ...Object.values(texts)].map(
      ({ font }) => font as FontRecord,
    ),
  ];
}

export interface Drawing {
  document: MarkupDocument;
  moment: Moment;
}

/**
 * Prepares a component's markup with its values. `isNamed`: the markup is needed because another component refers to
 * this one.
 */
function markupOf(component: PlacedComponent, { document, moment }: Drawing, isNamed = false): TemplateHTML {
  const { definition, values } = component;
  const { data = {}, html } = definition;
  const { picture, template, sentence = null } = document;
  // Defaults are left out, because `TemplateHTML` fills in their placeholders. Braces in text that the user has typed
  // aren't placeholders.
  const given = Object.entries(valuesOf(component, document, moment)).filter(
    ([key, value]) => Object.hasOwn(values, key) || data[key]?.dataType || value !== data[key]?.default,
  );
  const others = new Map<string, TemplateHTML | undefined>();
  const shownByOther = (name: string, entry: string) => {
    if (!others.has(name)) others.set(name, otherMarkup(name, { document, moment }));
    return others.get(name)?.shown(entry);
  };
  return new TemplateHTML({
    // References aren't followed any further, because two components may refer to each other.
    others: isNamed ? undefined : shownByOther,
    html,
    data: deepCopy(data),
    componentData: {
      ...momentValues(moment, document),
      ...component.seen,
      ...Object.fromEntries(given),
      // Fonts that aren't loaded yet are replaced with the default font.
      ...Object.fromEntries(fontEntries(component).map(([name, font]) => [name, drawnFont(font)])),
      isTraditionalChinese: isTraditional(component),
    },
    baseData: dayOf(moment, picture),
    weather: weatherOf(moment),
    watermark: moment.signature,
    image: picture,
    sentence,
    rootViewbox: template.viewbox,
    scale: scaleOf(document),
  });
}

function otherMarkup(name: string, drawing: Drawing): TemplateHTML | undefined {
  const other = componentNamed(drawing.document, name);
  return other && markupOf(other, drawing, true);
}

/** Fills in the placeholders in a default value. */
export const fillDefault = (component: PlacedComponent, drawing: Drawing, value: unknown): unknown =>
  markupOf(component, drawing).fillDefault(value);

/** Finds a component by its name in the layout or by the name in its definition, because markup can refer to both. */
const componentNamed = ({ components }: MarkupDocument, name: string): PlacedComponent | undefined =>
  entryOf(components, name) ?? Object.values(components).find(({ definition }) => definition.name === name);

/** Returns a component's markup with all values filled in. */
export function expandComponent(component: PlacedComponent, drawing: Drawing): MarkupNode[] {
  const { definition, values } = component;
  const nodes = withTextsApart(markupOf(component, drawing).expand());
  // A local address here is a picture that the user has chosen: local addresses from the template itself were removed
  // when it was opened.
  const own = values.componentImage ?? definition.data?.componentImage?.default;
  return withAllowedPictures(nodes, [
    drawing.document.picture?.uri,
    User.avatar,
    User.qr,
    User.logo,
    ...(/^https?:/i.test(own) ? [] : [own]),
  ]);
}

/**
 * Returns the selected component. If a text within its drawing is selected, returns that text as a component of its
 * own.
 */
export function selectedComponent({ name, text }: Selection, drawing: Drawing): PlacedComponent | undefined {
  const component = drawing.document.components[name];
  if (!component || !text) return component;
  const tag = findElements(expandComponent(component, drawing), 'text').find((each) => textName(name, each) === text);
  return tag && textComponent(component, tag);
}

/** Returns the controls of the selected component, each with its current value as `default`. */
export function fieldsOf(selection: Selection, { document, moment }: Drawing): EditorField[] {
  if (selection.name === canvasName) return canvasFields(document);
  const component = selectedComponent(selection, { document, moment });
  if (!component) return [];
  const { definition, scale, isElement } = component;
  const values = valuesOf(component, document, moment);
  const markup = markupOf(component, { document, moment });
  // Text fields show the actual day, for example, and not a placeholder such as `{date1}`.
  const shown = (name: string) =>
    Object.hasOwn(component.values, name) ? values[name] : markup.fillDefault(values[name]);
  const canChangeColor = !definition.html?.includes('{canChangeColor}');
  const fields = (definition.fields ?? []).map((field) => ({
    ...field,
    default: shown(field.name) ?? '',
    ...(field.list && { canChangeColor }),
  }));
  if (!isElement || definition.scalable === false) return fields;
  return [...fields, { type: 'size', name: 'componentScale', subject: '组件大小', default: scale, min: 0.2, max: 5 }];
}

function canvasFields({ template, components }: MarkupDocument): EditorField[] {
  const ground = Object.values(components).find(({ definition }) => definition.data?.canvasBackgroundColor);
  const { adjustCanvas, adjustWidth = 0, adjustHeight = 0 } = template;
  const canvasBackground: string =
    template.canvasBackground ?? ground?.definition.data?.canvasBackgroundColor.default ?? '#fff';
  const room = { type: 'size', min: 0, max: 500 } as const;
  const opacity = canvasBackground.length === 9 ? parseInt(canvasBackground.slice(7), 16) : 255;
  return [
    ...(adjustCanvas === true
      ? [
          { ...room, name: 'adjustWidth', subject: '调整画布宽度', default: adjustWidth },
          { ...room, name: 'adjustHeight', subject: '调整画布高度', default: adjustHeight },
        ]
      : []),
    { type: 'color', name: 'backgroundColor', subject: '背景颜色', default: canvasBackground, opacity },
  ];
}
