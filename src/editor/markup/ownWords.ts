/** What somebody has written on a picture, for the template that it takes next. */
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';

import type { Values, MarkupDocument } from './document';
import { authorLine } from './moment';
import { entryFor, givenVerse, isNewText, saidBy, takesSentence, verseOfSentence } from './verse';

/** Its verse, as it is on the picture: the first one, which may have been written anew, or chosen in place of another. */
export function verseOf(document: MarkupDocument): SentenceRecord | undefined {
  const { sentence = {}, components } = document;
  const placed = Object.values(components);
  const words = placed.map((component) => saidBy(component, 'sentence-content', document));
  const at = words.findIndex((each) => each && !isNewText(each));
  if (at < 0) return document.sentence;
  const content = words[at]!;

  // Templates may have its author somewhere else, or nowhere.
  const signed = [placed[at], ...placed.filter(takesSentence)].find((each) => entryFor(each, 'sentence-source'));
  const known = [givenVerse(placed[at], document), verseOfSentence(sentence)];
  const author = signed
    ? saidBy(signed, 'sentence-source', document)
    : known.find((verse) => verse.author && isSameVerse(content, verse.content ?? ''))?.author;
  return content === sentence.content && author === authorLine(sentence) ? sentence : { content, author };
}

/** By data entry, what was written of place, day and the like. An entry "text" doesn't say what it is about. */
export const notesOf = ({ components }: MarkupDocument): Values =>
  Object.fromEntries(
    Object.values(components).flatMap(({ definition: { data = {}, fields = [] }, values }) =>
      fields
        .filter(({ type, name }) => type === 'text' && name !== 'text' && name in values && !data[name]?.dataType)
        .map(({ name }) => [name, values[name]]),
    ),
  );
