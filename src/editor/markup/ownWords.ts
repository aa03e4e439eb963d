/** Collects the text that the user has written on a picture, in order to transfer it to another template. */
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';

import type { Values, MarkupDocument } from './document';
import { authorLine } from './moment';
import { entryFor, givenVerse, isNewText, saidBy, takesSentence, verseOfSentence } from './verse';

/** Returns the first verse on the picture, as it is shown there, including the user's changes. */
export function verseOf(document: MarkupDocument): SentenceRecord | undefined {
  const { sentence = {}, components } = document;
  const placed = Object.values(components);
  const words = placed.map((component) => saidBy(component, 'sentence-content', document));
  const at = words.findIndex((each) => each && !isNewText(each));
  if (at < 0) return document.sentence;
  const content = words[at]!;

  // The template may show the author in another component, or not at all.
  const signed = [placed[at], ...placed.filter(takesSentence)].find((each) => entryFor(each, 'sentence-source'));
  const known = [givenVerse(placed[at], document), verseOfSentence(sentence)];
  const author = signed
    ? saidBy(signed, 'sentence-source', document)
    : known.find((verse) => verse.author && isSameVerse(content, verse.content ?? ''))?.author;
  return content === sentence.content && author === authorLine(sentence) ? sentence : { content, author };
}

/**
 * Returns texts such as place and day that the user has typed, by data entry. Data entries with the name `text` are
 * left out, because that name doesn't say what they contain.
 */
export const notesOf = ({ components }: MarkupDocument): Values =>
  Object.fromEntries(
    Object.values(components).flatMap(({ definition: { data = {}, fields = [] }, values }) =>
      fields
        .filter(
          ({ type, name }) =>
            type === 'text' && name !== 'text' && Object.hasOwn(values, name) && !data[name]?.dataType,
        )
        .map(({ name }) => [name, values[name]]),
    ),
  );
