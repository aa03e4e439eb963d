/**
 * Keeps the line that names a verse's author up to date: it changes with the verse, and is empty while the text isn't a
 * known verse. As soon as the user edits the author's line itself, the app no longer changes it.
 */
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';
import { isSame } from '@/templates/plainRecords';

import { findComponent, removeComponent, shifted, updateComponent } from '../../workbench/componentEdits';
import type { ArtTextRecord } from '../kinds/artText/record';
import type { DocumentComponent, PhotoDocument } from './types';
import { footOf, isBelow, withWords } from './writtenWords';

/** The author's line, such as "--李白《静夜思》". Empty if neither author nor source is known. */
export function bylineOf(dash: string, { author, source }: Pick<SentenceRecord, 'author' | 'source'>): string {
  const [name, work] = [author?.trim(), source?.trim()];
  return name || work ? `${dash}${name ?? ''}${work ? `《${work}》` : ''}` : '';
}

const isText = (component?: DocumentComponent | null): component is ArtTextRecord => component?.type === 'art-text';

/** Marks a text with the verse that it shows, from which the author's name is taken. */
export const signedBy = ({ content, author, source }: SentenceRecord, text: ArtTextRecord): ArtTextRecord => ({
  ...text,
  data: { ...text.data, sentence: { content, author, source } },
});

/** Whether two texts have the same words and the same verse. */
export const saysSame = ({ data: one }: ArtTextRecord, { data: other }: ArtTextRecord) =>
  one.text === other.text && isSame(one.sentence, other.sentence);

type Byline = ArtTextRecord & Required<Pick<ArtTextRecord, 'signs'>>;

const lineOf = ({ components }: PhotoDocument, id: string): Byline | undefined =>
  components.find((component): component is Byline => isText(component) && component.signs?.id === id);

/** The text that the app writes into the author's line. */
function signatureOf({ data: { text = '', sentence = {} } }: ArtTextRecord, { signs: { dash } }: Byline): string {
  const { content = '', ...origin } = sentence;
  return isSameVerse(text, content) ? bylineOf(dash, origin) : '';
}

const isOfApp = (line: Byline, verse: ArtTextRecord) => line.data.text?.trimEnd() === signatureOf(verse, line);

/**
 * Finds the author's line in documents of older versions, which didn't mark it with `signs`. They put it either right
 * before the verse, at five sixths of its font size, or right after it, with an id that starts with "author-".
 */
function unmarkedLineOf(texts: ArtTextRecord[], verse: ArtTextRecord): ArtTextRecord | undefined {
  const at = texts.indexOf(verse);
  const [before, after] = [texts[at - 1], texts[at + 1]];
  const begins = (line: ArtTextRecord | undefined, dash: string) => !line?.signs && line?.data.text?.startsWith(dash);
  if (begins(before, '--') && Math.abs((1.2 * before.style.fontSize) / verse.style.fontSize - 1) < 0.001) return before;
  return verse.id.startsWith('content-') && after?.id.startsWith('author-') && begins(after, '——') ? after : undefined;
}

/**
 * Adds the marks `sentence` and `signs` to the verses and author's lines in documents of older versions, based on the
 * text of the lines.
 */
export function withKnownAuthors(document: PhotoDocument): PhotoDocument {
  const texts = document.components.filter(isText);
  return texts.reduce((known, verse) => {
    const line = verse.data.sentence ? undefined : (lineOf(known, verse.id) ?? unmarkedLineOf(texts, verse));
    if (!line) return known;
    const { text = '' } = line.data;
    const [dash] = (text || (line.signs?.dash ?? '')).match(/^[-—\s]*/)!;
    const signed = signedBy({ content: verse.data.text, author: text.slice(dash.length) }, verse);
    return updateComponent(updateComponent(known, signed), { ...line, signs: { id: verse.id, dash } });
  }, document);
}

/**
 * Replaces the words of a text and updates its author's line. `before` is the document of the last undo step, so that
 * the result doesn't depend on what was typed in between.
 */
export function withNewWords(
  document: PhotoDocument,
  before: PhotoDocument,
  { id, data }: ArtTextRecord,
): PhotoDocument {
  const old = findComponent(before, id) ?? findComponent(document, id);
  if (!isText(old)) return document;
  const line = lineOf(before, id);
  const verse = withWords(old, data, before, line);
  const changed = updateComponent(document, verse);
  if (!line || !findComponent(document, line.id)) return changed;

  const down = isBelow(old, line) ? footOf(verse) - footOf(old) : 0;
  const moved = down ? shifted(line, 0, down, -down) : line;
  const text = isOfApp(line, old) ? signatureOf(verse, line) : line.data.text;
  return updateComponent(changed, text === line.data.text ? moved : withWords(moved, { text }, changed));
}

/**
 * Removes a component. If it is a verse, the line that names its author is removed too, unless the user has edited that
 * line.
 */
export function withoutWords(document: PhotoDocument, id: string): PhotoDocument {
  const verse = findComponent(document, id);
  const line = isText(verse) ? lineOf(document, id) : undefined;
  const without = removeComponent(document, id);
  return line && isOfApp(line, verse as ArtTextRecord) ? removeComponent(without, line.id) : without;
}
