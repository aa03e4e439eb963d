/** What a component is drawn from: what was written or chosen, then the sentence and the moment, then its definition. */
import type { DataField, EditorField } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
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

/** Also the defaults of the definition, which still have placeholders in them. */
export function valuesOf(component: PlacedComponent, document: MarkupDocument, moment: Moment): Values {
  const { definition, values, tag, seen } = component;
  const around = { ...momentValues(moment, document), ...seen };
  const shown: Values = {};
  for (const [name, field] of Object.entries(definition.data ?? {})) {
    const onPhoto = name === 'color' && colorOnPhoto(component, document, moment);
    // It is as transparent as it was.
    if (onPhoto) shown.color = onPhoto + String(field.default).slice(7);
    else if (name === 'color' && tag['default-color']) shown.color = fillOnPage(document, tag['default-color']);
    else if (field.dataType) shown[name] = saidBy(component, field.dataType, document);
    else shown[name] = around[name] ?? defaultOf(field);
  }
  const all = { ...shown, ...values };
  const fitted = 'size' in values ? all : { ...all, ...fittedWords(definition, all), ...values };
  return columnsOnPage(definition, fitted, document.template.viewbox);
}

const defaultOf = (field: DataField) => field.applyFont ?? field.default;

/** The font that a component asks for; it may have to be fetched first. A text is the name of a built-in one. */
export const fontOf = ({ definition, values }: PlacedComponent): FontRecord | string | undefined =>
  values.font ?? definition.data?.font?.default;

/** By entry. */
export const fontEntries = ({ definition, values }: PlacedComponent): [string, FontRecord | string | undefined][] =>
  Object.entries(definition.data ?? {})
    .filter(([, { type }]) => type === 'font')
    .map(([name, field]) => [name, values[name] ?? defaultOf(field)]);

/** Some fonts have only traditional characters. Once a component uses one of these, all its words have them. */
export const isTraditional = (component: PlacedComponent): boolean =>
  [fontOf(component), ...fontEntries(component).map(([, font]) => font)].some(
    (font) => drawnFont(font).traditionalChinese,
  );

/** Its own, then those of all its entries and texts. */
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

/** A component with its values, ready to be drawn. `isNamed`: another one asks for them. */
function markupOf(component: PlacedComponent, { document, moment }: Drawing, isNamed = false): TemplateHTML {
  const { definition, values } = component;
  const { data = {}, html } = definition;
  const { picture, template, sentence = null } = document;
  // Defaults may have placeholders, which are filled there; what somebody has written has none.
  const given = Object.entries(valuesOf(component, document, moment)).filter(
    ([key, value]) => key in values || data[key]?.dataType || value !== data[key]?.default,
  );
  const others = new Map<string, TemplateHTML | undefined>();
  const shownByOther = (name: string, entry: string) => {
    if (!others.has(name)) others.set(name, otherMarkup(name, { document, moment }));
    return others.get(name)?.shown(entry);
  };
  return new TemplateHTML({
    // Two may name each other.
    others: isNamed ? undefined : shownByOther,
    html,
    data: deepCopy(data),
    componentData: {
      ...momentValues(moment, document),
      ...component.seen,
      ...Object.fromEntries(given),
      // As far as they have come.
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

/** What a default says, with all that it names. */
export const fillDefault = (component: PlacedComponent, drawing: Drawing, value: unknown): unknown =>
  markupOf(component, drawing).fillDefault(value);

/** Markup calls a component by its place in the layout, or as it calls itself. */
const componentNamed = ({ components }: MarkupDocument, name: string): PlacedComponent | undefined =>
  entryOf(components, name) ?? Object.values(components).find(({ definition }) => definition.name === name);

/** The component's markup with all that it shows. */
export function expandComponent(component: PlacedComponent, drawing: Drawing): MarkupNode[] {
  const { definition, values } = component;
  const nodes = withTextsApart(markupOf(component, drawing).expand());
  // What a template had there of this phone went when it was opened.
  const own = values.componentImage ?? definition.data?.componentImage?.default;
  return withAllowedPictures(nodes, [
    drawing.document.picture?.uri,
    User.avatar,
    User.qr,
    User.logo,
    ...(/^https?:/i.test(own) ? [] : [own]),
  ]);
}

/** The component that is selected, or the text in its drawing that is. */
export function selectedComponent({ name, text }: Selection, drawing: Drawing): PlacedComponent | undefined {
  const component = drawing.document.components[name];
  if (!component || !text) return component;
  const tag = findElements(expandComponent(component, drawing), 'text').find((each) => textName(name, each) === text);
  return tag && textComponent(component, tag);
}

/** The controls of what is selected, each with the value on show. */
export function fieldsOf(selection: Selection, { document, moment }: Drawing): EditorField[] {
  if (selection.name === canvasName) return canvasFields(document);
  const component = selectedComponent(selection, { document, moment });
  if (!component) return [];
  const { definition, scale, isElement } = component;
  const values = valuesOf(component, document, moment);
  const markup = markupOf(component, { document, moment });
  // Nobody is to read placeholders where the day stands.
  const shown = (name: string) => (name in component.values ? values[name] : markup.fillDefault(values[name]));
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
