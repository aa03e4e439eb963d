/**
 * Prepares the template of a published work for other users, who may reuse it. The result contains what the picture
 * shows, and no private data of its author. The app uploads only this result, and the service does the same with
 * templates from earlier versions of the app.
 */
import type { ComponentDefinition, DataField, TemplateBody, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';

import type { MarkupDraft, PhotoDraft, WorkingDraft } from './draftRecords';

/** Returns a data entry with the template's original value, in place of a value from the author's surroundings. */
export function usualField({ isSeen, usual, ...field }: DataField): DataField {
  if (!usual) return isSeen ? { ...field, default: '' } : field;
  // If `default` has changed since `usual` was stored, another version of the app has changed it. The new value is
  // kept.
  return usual.shown === field.default ? { ...field, default: usual.value } : field;
}

/** A badge without the day and the place of its author. */
export const usualBadge = ({ badge }: ComponentDefinition) => badge && { badge: { ...badge, seen: undefined } };

/** Data entries that earlier versions of the app filled with data of the author, without marking them. */
const ofMaker = ['username', 'qr', 'logo', 'latitude', 'longitude'];

/** Removes the author's place, weather, day and name, so that other users see their own. */
function withoutSurroundings(definition: ComponentDefinition): ComponentDefinition {
  const given = Object.entries(definition.data ?? {}).filter(([, field]) => !field?.isAdded);
  const entries = given.map(([name, field]) => {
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

/** The placeholder for a photo that other users must not receive. */
const noPhoto: TemplatePicture = { uri: 'login_background', width: 750, height: 1334 };

/**
 * Returns the parts of a sentence that the page shows. The sentences that users have written themselves also contain a
 * source, which may be private, and the time of writing. `page` is the page as a JSON string.
 */
function shownSentence(sentence: SentenceRecord, page: string): SentenceRecord | undefined {
  const isShown = (text = '') => page.includes(JSON.stringify(text));
  const { content, author, source, country } = sentence;
  if (!isShown(content) && !page.includes('{sentenceContent}')) return undefined;
  const isSigned =
    isShown(new Sentence({ author, source }).getAuthorSource()) || /sentence(Author|Source|Country)/.test(page);
  return { content, ...(isSigned && { author, source, country }) };
}

/** Returns a markup draft without the author's choices for publishing and without private data. */
function markupForOthers({ template, elements = [], predefinedElements = [] }: MarkupDraft): MarkupDraft {
  const cleaned = Object.entries(template.components ?? {}).map(([name, each]) => [name, withoutSurroundings(each)]);
  const page: TemplateBody = { ...template, ...(template.components && { components: Object.fromEntries(cleaned) }) };
  const added = [elements, predefinedElements].map((list) => list.map(withoutSurroundings));
  const { defaultImage, sentence } = page;
  const text = JSON.stringify([page.html, page.components, added]);
  const isShown = (value?: string) => text.includes(JSON.stringify(value ?? ''));
  if (defaultImage) {
    const { dominantColors, ...photo } = defaultImage;
    // The page may no longer show the photo or the verse, because they were deleted or replaced. If the page still uses
    // colours of the photo, those are kept.
    page.defaultImage = text.includes('{image}') || isShown(photo.uri) ? photo : { ...noPhoto };
    if (dominantColors && text.includes('{dominantColor')) page.defaultImage.dominantColors = dominantColors;
  }
  if (sentence) page.sentence = shownSentence(sentence, text);
  return { template: page, elements: added[0], predefinedElements: added[1] };
}

interface Words {
  sentence?: unknown;
  /** The sizes and positions that a text had before the author changed them. */
  tried?: unknown;
  /**
   * Set when new text changed the position or size of a component. `before` is its previous state, from which the
   * layout of the next text starts.
   */
  fitted?: { before?: { text?: string } };
}

/** Replaces characters with others of the same width, so that the text takes up the same space but can't be read. */
const unreadable = (text?: string) => text?.replace(/\S/gu, (letter) => (letter < '\u2000' ? 'x' : '字'));

/**
 * Returns a photo document without text that the picture no longer shows, without the name of a QR code's owner, and
 * without the positions and sizes that components had earlier.
 */
const photoForOthers = ({
  firstLayout: _,
  photoLayouts: _photoLayouts,
  ...document
}: PhotoDraft & { firstLayout?: unknown; photoLayouts?: unknown }): PhotoDraft => ({
  ...document,
  components: document.components.map((component) => {
    // Older documents can contain empty entries.
    if (!component) return component;
    const {
      sentence: _sentence,
      tried: _tried,
      fitted,
      ...data
    } = (component.data ?? {}) as Words & typeof component.data;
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
