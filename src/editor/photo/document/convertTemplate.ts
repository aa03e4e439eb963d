/**
 * Converts the catalogue's templates and elements, which are markup, to documents and components of the photo editor.
 */
import type {
  ComponentDefinition,
  ElementRecord,
  ShapeChoice,
  TemplateBody,
  TemplatePicture,
  Viewbox,
} from '@/api/catalogue';
import { deployment } from '@/platform/deployment';
import type { PhotoDraft } from '@/templates/draftRecords';
import { dayDataOf } from '@/templates/markup/dayData';
import { TemplateHTML } from '@/templates/markup/TemplateHTML';
import { findElement, type MarkupElement, type MarkupNode, parseMarkup } from '@/templates/markup/tree';
import { withoutPrivatePictures } from '@/templates/outsidePictures';
import { deepCopy } from '@/templates/plainRecords';

import type { Style } from '../../component';
import { withOwnIds } from '../../workbench/componentEdits';
import { textSize } from '../kinds/artText/artText';
import type { ArtTextRecord } from '../kinds/artText/record';
import { createDialogue } from '../kinds/dialogue/record';
import { parseCss, pictureComponent, spanComponent, textComponent } from './markupComponents';
import { barePhoto } from './photoDocument';
import { readNumber } from './readValues';
import type { DocumentComponent, PhotoDocument } from './types';

/** The size of the sample photo in polaroid frames, which is shown until the user chooses one. */
const samplePhoto = { width: 3543, height: 5330 };

/** Converts a template to a document. Returns documents unchanged. `photo` fills the places for the user's photo. */
export function convertTemplate(
  template: TemplateBody | PhotoDocument | PhotoDraft,
  photo?: TemplatePicture,
): PhotoDocument {
  if (!('html' in template) || !template.html) return template as PhotoDocument;

  const root = findElement(parseMarkup(template.html), 'div');
  const viewbox = viewboxOf(template);
  const components = (root?.children ?? []).flatMap((slot) => convertSlot(slot, template, viewbox, photo) ?? []);
  const isMeasured = template.autoresize === 'height' && !template.viewbox?.height;
  const { width } = viewbox;
  const height = isMeasured ? lowerEnd(components) || viewbox.height : viewbox.height;
  return sharpened({
    name: template.name || 'template',
    templateId: template.id,
    width,
    height,
    originWidth: width,
    originHeight: height,
    backgroundColor: String(parseCss(root?.attributes.style)['background-color'] ?? '#fff'),
    components: withOwnIds(components),
  });
}

/** Converts an element to a component. Returns undefined if the element contains neither a picture nor a text. */
export function convertElement(
  element: ElementRecord,
  rootViewbox?: Viewbox,
  photo?: TemplatePicture,
): DocumentComponent | undefined {
  const definition = deepCopy(element.content ?? {});
  const nodes = new TemplateHTML({
    html: definition.html ?? '',
    data: definition.data ?? {},
    rootViewbox,
    baseData: dayDataOf(new Date()),
    image: photo,
    scale: 1,
  }).expand();
  const find = (tag: string) => findElement(nodes, tag);

  const [picture, text, span] = [find('img'), find('text'), find('span')];
  if (picture)
    return withoutPrivatePictures(pictureComponent(picture, definition, element.id, shapesOf(definition)), photo);
  if (text) return textComponent(text);
  return span && spanComponent(span);
}

/** Converts an element to a speech bubble. Returns undefined if the element has no bubbles to choose from. */
export function convertDialogue(element: ElementRecord): DocumentComponent | undefined {
  const candidates = withoutPrivatePictures(shapesOf(element.content));
  return candidates.length > 0 ? createDialogue(candidates) : undefined;
}

/** Doubles the size of small documents, so that the finished pictures are sharp. */
function sharpened(document: PhotoDocument): PhotoDocument {
  if (document.width > 800) return document;
  return {
    ...document,
    width: document.width * 2,
    height: document.height * 2,
    components: document.components.map(doubleComponent),
  };
}

/** Converts one slot of a template's layout. Returns undefined if the slot names no component. */
function convertSlot(
  slot: MarkupNode,
  template: TemplateBody,
  viewbox: Viewbox,
  photo?: TemplatePicture,
): DocumentComponent | undefined {
  if (typeof slot === 'string') return undefined;
  const { name, draggable, rotate } = findElement([slot], 'component')?.attributes ?? {};
  const definition = name ? template.components?.[name] : undefined;
  const component = definition && convertElement({ content: definition }, viewbox, photo);
  if (!component) return undefined;

  const placed =
    component.type === 'art-text' ? placeText(component, slot, definition, viewbox) : place(component, slot, viewbox);
  const converted = definition.html?.includes('{image}') ? fillPhotoSlot(placed, template) : placed;
  return {
    ...converted,
    draggable: draggable === 'true',
    ...(rotate && { rotate: parseInt(rotate) || 0 }),
  };
}

function place(component: DocumentComponent, slot: MarkupElement, { width, height }: Viewbox): DocumentComponent {
  const { left, top } = parseCss(slot.attributes.style);
  return { ...component, position: { x: readNumber(left, width) ?? 0, y: readNumber(top, height) ?? 0 } };
}

/**
 * Positions a text so that its characters are where the template wants them: the component has some padding around
 * them.
 */
function placeText(
  component: ArtTextRecord,
  slot: MarkupElement,
  { defaultFont }: ComponentDefinition,
  viewbox: Viewbox,
): ArtTextRecord {
  const { left, top, bottom } = parseCss(slot.attributes.style);
  const room = component.style.fontSize / 3;
  const y = Number(bottom) ? viewbox.height - 5 * Number(bottom) : (readNumber(top, viewbox.height) ?? 0);
  return {
    ...component,
    position: { x: (readNumber(left, viewbox.width) ?? 0) - room, y: y - room },
    data: { ...component.data, ...(defaultFont && { font: defaultFont }) },
  };
}

function fillPhotoSlot(component: DocumentComponent, template: TemplateBody): DocumentComponent {
  const slot = template.disableImage ? component : { ...component, isDefault: true };
  if (slot.data.uri) return slot;
  const { uri, ...size } = template.defaultImage ?? {
    uri: template.name?.startsWith('polaroid') ? deployment.get('polaroidPhoto') : '',
    ...samplePhoto,
  };
  if (!uri) return slot;
  const filled = { ...slot, data: { ...slot.data, uri }, viewbox: { ...slot.viewbox!, ...size } };
  return withoutPrivatePictures(filled as DocumentComponent);
}

/** The speech bubbles or pictures that the element offers to the user. */
function shapesOf(definition?: ComponentDefinition): ShapeChoice[] {
  return definition?.fields?.find(({ type, list }) => type === 'shape' && list?.length)?.list ?? [];
}

/** The size of a template. If the template has none, the size of its picture. */
function viewboxOf({ viewbox, defaultImage }: TemplateBody): Viewbox {
  return {
    width: viewbox?.width || defaultImage?.width || barePhoto.width,
    height: viewbox?.height || defaultImage?.height || barePhoto.height,
  };
}

/** The bottom of the lowest component: the height of a template that grows with its content. */
function lowerEnd(components: DocumentComponent[]): number {
  const ends = components.map((component) => {
    const { position, style, containerStyle } = component;
    const height =
      component.type === 'art-text' ? textSize(component).height + 2 * (containerStyle?.padding ?? 0) : style.height;
    return (position?.y ?? 0) + (height ?? 0);
  });
  return Math.max(0, ...ends);
}

function doubleComponent(component: DocumentComponent): DocumentComponent {
  const { style, containerStyle, position } = component;
  return {
    ...component,
    style: doubled<Style>(style, ['width', 'height', 'fontSize']),
    ...(containerStyle && { containerStyle: doubled(containerStyle, ['width']) }),
    ...(position && { position: doubled(position, ['x', 'y']) }),
  } as DocumentComponent;
}

function doubled<Values extends object>(values: Values, keys: (keyof Values)[]): Values {
  const given = keys.filter((key) => typeof values[key] === 'number');
  return { ...values, ...Object.fromEntries(given.map((key) => [key, 2 * Number(values[key])])) };
}
