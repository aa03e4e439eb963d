/** Collects the text that the user has written on a picture, in order to transfer it to another template. */
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';
import type { LeftPage, LeftText } from '@/templates/draftRecords';
import { entryOf, isSame } from '@/templates/plainRecords';

import type { PlacedComponent, Values, MarkupDocument, Verse } from './document';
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

/** Returns the names of the data entries whose text the user can edit. */
const textEntries = ({ definition: { fields = [] } }: PlacedComponent): string[] =>
  fields.filter(({ type }) => /^(text|textarea|options)$/.test(type)).map(({ name }) => name);

const pick = (values: Values, names: string[]): Values =>
  Object.fromEntries(names.map((name) => [name, entryOf(values, name)]).filter(([, value]) => value !== undefined));

/** Returns the texts that the user has changed in a component's drawing, also those from a draft. */
function textsIn({ definition: { subComponentData = [] }, texts = {} }: PlacedComponent): LeftText['texts'] {
  const kept = subComponentData.map(({ component, data }): [string, Values] => [component, data]);
  const changed = [...kept, ...Object.entries(texts)].filter(([, { text }]) => typeof text === 'string');
  return Object.fromEntries(changed.map(([name, { text }]) => [name, { text }]));
}

const shownVerse = (sentence: SentenceRecord = {}): Verse => {
  const { content = '', author = '' } = verseOfSentence(sentence);
  return { content, author };
};

/** Returns the texts that the user leaves behind when replacing the page's template. */
export function leftPageOf(document: MarkupDocument): LeftPage {
  const own = Object.values(document.components).filter(({ isElement }) => !isElement);
  const texts = own.map((component): [string, LeftText] => [
    component.name,
    { values: pick(component.values, textEntries(component)), texts: textsIn(component) },
  ]);
  return { verse: shownVerse(verseOf(document)), components: Object.fromEntries(texts) };
}

/**
 * Restores the texts that the user had left on a page with the same template. If the verse has changed since then, the
 * page keeps the new one and its author.
 */
export function withLeftTexts(page: MarkupDocument, { verse, components }: LeftPage): MarkupDocument {
  const isNewVerse = !isSame(verse, shownVerse(page.sentence));
  const restored = Object.entries(page.components).flatMap(([name, component]): [string, PlacedComponent][] => {
    const { definition, values, texts, isElement } = component;
    const entries = textEntries(component);
    const own = entries.filter((entry) => !(isNewVerse && definition.data?.[entry]?.dataType));
    const left = entryOf(components, name);
    if (left)
      return [
        [name, { ...component, values: { ...values, ...pick(left.values, own) }, texts: { ...texts, ...left.texts } }],
      ];
    const isDeleted = !isElement && entries.length > 0 && own.length === entries.length;
    return isDeleted ? [] : [[name, component]];
  });
  return { ...page, components: Object.fromEntries(restored) };
}
