/**
 * What a picture was made of, for those who may use it again: what the picture shows, and no more. The app sends only
 * that, and the service keeps no more of what earlier apps have sent.
 */
import type { ComponentDefinition, DataField, TemplateBody, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';

import type { MarkupDraft, PhotoDraft, WorkingDraft } from './draftRecords';

/** A data entry as the template has it, before anything around its maker came into it. */
export function usualField({ isSeen, usual, ...field }: DataField): DataField {
  if (!usual) return isSeen ? { ...field, default: '' } : field;
  // Other versions of the app write something else there, and leave the rest.
  return usual.shown === field.default ? { ...field, default: usual.value } : field;
}

/** A badge without the day and the place of its author. */
export const usualBadge = ({ badge }: ComponentDefinition) => badge && { badge: { ...badge, seen: undefined } };

/** Earlier apps wrote these down without saying where they came from. */
const ofMaker = ['username', 'qr', 'logo', 'latitude', 'longitude'];

/** Others see their own place, weather, day and name there. */
function withoutSurroundings(definition: ComponentDefinition): ComponentDefinition {
  const entries = Object.entries(definition.data ?? {}).map(([name, field]) => {
    if (!field || field.isOwn) return [name, field];
    if (ofMaker.includes(name)) return [name, usualField({ ...field, isSeen: true, usual: undefined })];
    return [name, field.isSeen ? usualField(field) : field];
  });
  return {
    ...definition,
    ...usualBadge(definition),
    ...(definition.data && { data: Object.fromEntries(entries) }),
  };
}

/** It stands in for a photo that nobody is to have. */
const noPhoto: TemplatePicture = { uri: 'login_background', width: 750, height: 1334 };

/**
 * What the page says of its sentence. One's own sentences also have a source that may be private, and the time when
 * they were written. `page` is the page's JSON.
 */
function shownSentence(sentence: SentenceRecord, page: string): SentenceRecord | undefined {
  const isShown = (text = '') => page.includes(JSON.stringify(text));
  const { content, author, source, country } = sentence;
  if (!isShown(content) && !page.includes('{sentenceContent}')) return undefined;
  const isSigned =
    isShown(new Sentence({ author, source }).getAuthorSource()) || /sentence(Author|Source|Country)/.test(page);
  return { content, ...(isSigned && { author, source, country }) };
}

/** Without what its author has decided about the work. */
function markupForOthers({ template, elements = [], predefinedElements = [] }: MarkupDraft): MarkupDraft {
  const cleaned = Object.entries(template.components ?? {}).map(([name, each]) => [name, withoutSurroundings(each)]);
  const page: TemplateBody = { ...template, ...(template.components && { components: Object.fromEntries(cleaned) }) };
  const added = [elements, predefinedElements].map((list) => list.map(withoutSurroundings));
  const { defaultImage, sentence } = page;
  const text = JSON.stringify([page.html, page.components, added]);
  const isShown = (value?: string) => text.includes(JSON.stringify(value ?? ''));
  if (defaultImage) {
    const { dominantColors, ...photo } = defaultImage;
    // It may have been deleted or exchanged, and the verse too. What has its colours goes on having them.
    page.defaultImage = text.includes('{image}') || isShown(photo.uri) ? photo : { ...noPhoto };
    if (dominantColors && text.includes('{dominantColor')) page.defaultImage.dominantColors = dominantColors;
  }
  if (sentence) page.sentence = shownSentence(sentence, text);
  return { template: page, elements: added[0], predefinedElements: added[1] };
}

interface Words {
  sentence?: unknown;
  /** Where other words begin from, with those that stood there. */
  fitted?: { before?: { text?: string } };
}

/** Words that take as much room. */
const unreadable = (text?: string) => text?.replace(/\S/gu, (letter) => (letter < '\u2000' ? 'x' : '字'));

/**
 * The words that are seen, and nothing of those that stood there before; a code without the name of its owner. Where
 * things lay before the photo was cut is nobody else's business.
 */
const photoForOthers = ({ firstLayout: _, ...document }: PhotoDraft & { firstLayout?: unknown }): PhotoDraft => ({
  ...document,
  components: document.components.map((component) => {
    // Older documents have empty places.
    if (!component) return component;
    const { sentence: _sentence, fitted, ...data } = (component.data ?? {}) as Words & typeof component.data;
    const before = fitted?.before && { ...fitted.before, text: unreadable(fitted.before.text) };
    return {
      ...component,
      ...(component.type === 'qr' && { name: 'qr' }),
      data: { ...data, ...(before && { fitted: { ...fitted, before } }) },
    };
  }),
});

export const forOthers = (draft: WorkingDraft): WorkingDraft =>
  draft.version === 'v2' ? photoForOthers(draft) : markupForOthers(draft);
