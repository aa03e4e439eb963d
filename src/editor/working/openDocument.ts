/** From a template, and what somebody added to it earlier, to the document that the editor works on. */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { findElements, type MarkupElement, type MarkupNode, parseMarkup } from '@/templates/markup/tree';
import { withoutPrivatePictures } from '@/templates/outsidePictures';
import { entryOf } from '@/templates/plainRecords';

import type { PlacedComponent, WorkingDocument, WorkingPicture } from './document';
import { boxFor, placedComponent } from './elements';
import { addBox, boxOf } from './layers';
import { seenIn } from './moment';
import { canvasScale } from './size';

export interface Opening {
  template: TemplateBody;
  /** Added in earlier editing. Those that the layout doesn't have yet get a place in it. */
  elements?: ComponentDefinition[];
  predefinedElements?: ComponentDefinition[];
  picture?: WorkingPicture;
  sentence?: SentenceRecord;
  /** It goes on from where its author left it. Others see their own place and weather in the same template. */
  isDraft?: boolean;
}

export function openDocument({ picture, sentence, isDraft, ...outside }: Opening): WorkingDocument {
  const { template, elements = [], predefinedElements = [] } = withoutPrivatePictures(outside, picture);
  const { components = {}, html = '', ...page } = template;
  const known = [...predefinedElements, ...elements].filter(({ deleted }) => !deleted);
  const byName = Object.fromEntries(known.map((element) => [element.name ?? '', element]));

  const scale = canvasScale(page.viewbox);
  let layout: MarkupNode[] = parseMarkup(html);
  for (const element of elements) {
    const isThere = element.ignoreAppend || boxOf(layout, element.name ?? '');
    if (!element.deleted && !isThere) layout = addBox(layout, boxFor(element, page, scale));
  }

  const definitionOf = ({ attributes: { name, type } }: MarkupElement) =>
    (type === 'html' ? entryOf(byName, name) : undefined) ?? entryOf(components, name) ?? entryOf(byName, name) ?? builtIn(name);
  const placed = findElements(layout, 'component').flatMap((tag): [string, PlacedComponent][] => {
    const definition = tag.attributes.name ? definitionOf(tag) : undefined;
    if (!definition) return [];
    const component = placedComponent(readable(definition), tag.attributes);
    return [[component.name, isDraft ? { ...component, seen: seenIn(component.definition) } : component]];
  });
  return { template: page, layout, components: Object.fromEntries(placed), picture, sentence };
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Without entries and controls that nobody could read: one of them must not cost the whole picture. */
function readable(definition: ComponentDefinition): ComponentDefinition {
  const { data, fields, html } = definition;
  const isWhole = Object.values(data ?? {}).every(isRecord) && (fields ?? []).every?.(isRecord) && typeof (html ?? '') === 'string';
  if (isWhole) return definition;
  return {
    ...definition,
    data: Object.fromEntries(Object.entries(data ?? {}).filter(([, field]) => isRecord(field))),
    fields: Array.isArray(fields) ? fields.filter(isRecord) : [],
    html: typeof html === 'string' ? html : '',
  };
}

/** Templates name the signature, and kinds that the app carries, without bringing them along. */
const builtIn = (name: string) =>
  entryOf(ElementRegistry, /^(preset-w|W)atermark/.test(name) ? 'Watermark' : name);
