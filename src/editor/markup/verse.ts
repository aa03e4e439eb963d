/**
 * Determines which verse and which author a page shows. The author's name can be in the component of the verse or in
 * another one. It disappears when the user replaces the verse.
 */
import type { DataField } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';

import type { MarkupDocument, PlacedComponent, Verse } from './document';
import { authorLine } from './moment';

type Kind = NonNullable<DataField['dataType']>;

/** Whether a text is still the placeholder of new text elements. */
export const isNewText = (value: unknown) => /^单击更改\n?设置文字$/.test(String(value));

/**
 * Whether a component shows the page's sentence. Components of the template do; elements that the user added have a
 * text of their own.
 */
export const takesSentence = ({ isElement, definition, tag }: PlacedComponent) =>
  !isElement || definition.isDefault === true || tag.enablesentence !== undefined;

/** Returns the name of the data entry that contains a component's verse, or its author. */
export const entryFor = ({ definition: { data = {} } }: PlacedComponent, kind: Kind): string | undefined =>
  Object.keys(data).find((name) => data[name].dataType === kind);

/** Whether a component only shows the author of a verse that is in another component. */
export const isByline = (component: PlacedComponent) =>
  entryFor(component, 'sentence-source') !== undefined && entryFor(component, 'sentence-content') === undefined;

export const verseOfSentence = (sentence: SentenceRecord): Verse => ({
  content: sentence.content,
  author: authorLine(sentence),
});

/** Returns the verse that a component had before the user typed any text into it. */
export function givenVerse(component: PlacedComponent, { sentence }: Pick<MarkupDocument, 'sentence'>): Verse {
  if (component.verse) return component.verse;
  if (sentence && takesSentence(component)) return verseOfSentence(sentence);
  const { data = {} } = component.definition;
  const [content, author] = (['sentence-content', 'sentence-source'] as const).map((kind) => {
    const name = entryFor(component, kind);
    return name && data[name].default;
  });
  return { content, author };
}

/** Whether a component still shows its original verse, and the user hasn't replaced it with other text. */
export function hasGivenVerse(
  component: PlacedComponent,
  document: Pick<MarkupDocument, 'sentence' | 'components'>,
): boolean {
  if (isByline(component)) {
    const others = Object.values(document.components).filter((other) => takesSentence(other) && !isByline(other));
    return others.some((other) => showsVerse(other) && hasGivenVerse(other, document));
  }
  const words = component.values[entryFor(component, 'sentence-content') ?? ''];
  const { content } = givenVerse(component, document);
  return words === undefined || !content || isNewText(content) || isSameVerse(String(words), content);
}

const showsVerse = (component: PlacedComponent) =>
  entryFor(component, 'sentence-content') !== undefined || 'sentenceContent' in (component.definition.data ?? {});

/** Returns the verse or the author that a component shows, or undefined if it has no data entry for it. */
export function saidBy(
  component: PlacedComponent,
  kind: Kind,
  document: Pick<MarkupDocument, 'sentence' | 'components'>,
): string | undefined {
  const name = entryFor(component, kind);
  if (name === undefined) return undefined;
  const { content, author } = givenVerse(component, document);
  if (Object.hasOwn(component.values, name)) return component.values[name];
  if (kind === 'sentence-content') return content;
  return hasGivenVerse(component, document) ? author : '';
}

/** Inserts a verse from the library, and the name of its author wherever the page shows the author. */
export function withVerse(document: MarkupDocument, name: string, sentence: SentenceRecord): MarkupDocument {
  const chosen = document.components[name];
  if (!showsVerse(chosen)) return document;
  const verse = verseOfSentence(sentence);
  const isMeant = (component: PlacedComponent) =>
    component === chosen || (takesSentence(chosen) && takesSentence(component) && isByline(component));
  const components = Object.entries(document.components).map(([each, component]) => {
    if (!isMeant(component)) return [each, component];
    const { [entryFor(component, 'sentence-source') ?? '']: _, ...values } = component.values;
    return [each, { ...component, verse, values }];
  });
  const isOfPage = 'sentenceContent' in (chosen.definition.data ?? {});
  return { ...document, components: Object.fromEntries(components), ...(isOfPage && { sentence }) };
}
