/** The line that says whose a verse is. It belongs to that verse, and is empty while the verse's words are others. */
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';
import { isSame } from '@/templates/plainRecords';

import { findComponent, removeComponent, updateComponent } from '../../workbench/componentEdits';
import { lettersOf } from '../kinds/artText/artText';
import type { ArtTextRecord } from '../kinds/artText/record';
import type { DocumentComponent, PhotoDocument } from './types';
import { isBelow, withWords } from './writtenWords';

/** "--李白《静夜思》"; empty when neither is known. */
export function authorLine(dash: string, { author, source }: Pick<SentenceRecord, 'author' | 'source'>): string {
  const [name, work] = [author?.trim(), source?.trim()];
  return name || work ? `${dash}${name ?? ''}${work ? `《${work}》` : ''}` : '';
}

const isText = (component?: DocumentComponent | null): component is ArtTextRecord => component?.type === 'art-text';

/** The text of a verse, which knows from then on whose it is. */
export const signedBy = ({ content, author, source }: SentenceRecord, text: ArtTextRecord): ArtTextRecord => ({
  ...text,
  data: { ...text.data, sentence: { content, author, source } },
});

/** Also of the same verse. */
export const saysSame = ({ data: one }: ArtTextRecord, { data: other }: ArtTextRecord) =>
  one.text === other.text && isSame(one.sentence, other.sentence);

/** The author's line of a verse. */
function lineOf({ components }: PhotoDocument, id: string): ArtTextRecord | undefined {
  const texts = components.filter(isText);
  const noted = texts.find(({ signs }) => signs?.id === id);
  if (noted) return noted;
  // Older documents don't say to which verse a line belongs: the app has put it right before or after.
  const at = texts.findIndex((text) => text.id === id);
  const [before, after] = [texts[at - 1], texts[at + 1]];
  if (before?.data.text?.startsWith('--') && !before.signs) return before;
  return after?.id.startsWith('author-') && !after.signs ? after : undefined;
}

/**
 * The document with new words in a text, whose author's line follows them. `before` is that of the last step, so that
 * it doesn't matter what was written on the way.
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

  const { text: signed = '' } = line.data;
  const dash = line.signs?.dash ?? signed.match(/^[-—]*/)![0];
  const known = old.data.sentence ?? { content: old.data.text, author: signed.slice(dash.length) };
  const { sentence = known, text } = verse.data;
  const lineFor = (words = '', { content = '', ...origin }: SentenceRecord) =>
    isSameVerse(words, content) ? authorLine(dash, origin) : '';
  // What somebody has written there himself goes only with another verse.
  const isOwn = isSame(sentence, known) && signed !== lineFor(old.data.text, known);
  const next = isOwn ? signed : lineFor(text, sentence);

  const { x, y } = { x: 0, y: 0, ...line.position };
  const down = isBelow(old, line) ? footOf(verse) - footOf(old) : 0;
  const moved = down ? { ...line, position: { ...line.position, x, y: y + down } } : line;
  const noted = updateComponent(changed, { ...verse, data: { ...verse.data, sentence } });
  const signing = next === signed ? moved : withWords(moved, { text: next }, noted);
  return updateComponent(noted, { ...signing, signs: { id, dash } });
}

/** For others, who get the words that are to be seen, and nothing of those that stood there before. */
export const withoutFormerWords = (document: PhotoDocument): PhotoDocument => ({
  ...document,
  components: document.components.map((component) =>
    isText(component)
      ? { ...component, data: { ...component.data, sentence: undefined, fitted: undefined } }
      : component,
  ),
});

function footOf(text: ArtTextRecord): number {
  const { y, height } = lettersOf(text);
  return y + height;
}

/** Without a component, and without the line that names its author. */
export function withoutWords(document: PhotoDocument, id: string): PhotoDocument {
  const line = lineOf(document, id);
  const without = removeComponent(document, id);
  return line ? removeComponent(without, line.id) : without;
}
