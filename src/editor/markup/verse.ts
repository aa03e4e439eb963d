/**
 * Whose words stand on a page. An author's line may stand in the verse's own component or in another one; it is
 * there as long as the verse that it belongs to.
 */
import type { DataField } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { isSameVerse } from '@/models/isSameVerse';

import type { MarkupDocument, PlacedComponent, Verse } from './document';
import { authorLine } from './moment';

type Kind = NonNullable<DataField['dataType']>;

/** What new texts say until somebody writes into them. */
export const isNewText = (value: unknown) => /^单击更改\n?设置文字$/.test(String(value));

/** Elements come with a text of their own; what is part of a template takes the sentence of the page. */
export const takesSentence = ({ isElement, definition, tag }: PlacedComponent) =>
  !isElement || definition.isDefault === true || tag.enablesentence !== undefined;

/** The data entry in which a component has a verse, or whose it is. */
export const entryFor = ({ definition: { data = {} } }: PlacedComponent, kind: Kind): string | undefined =>
  Object.keys(data).find((name) => data[name].dataType === kind);

/** It shows the author of what stands in another component. */
export const isByline = (component: PlacedComponent) =>
  entryFor(component, 'sentence-source') !== undefined && entryFor(component, 'sentence-content') === undefined;

export const verseOfSentence = (sentence: SentenceRecord): Verse => ({
  content: sentence.content,
  author: authorLine(sentence),
});

/** What a component was given, before anybody wrote in it. */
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

/** Not since somebody has written something else there. */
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

/** What a component says of its verse, or of whose it is; undefined: it has no place for that. */
export function saidBy(
  component: PlacedComponent,
  kind: Kind,
  document: Pick<MarkupDocument, 'sentence' | 'components'>,
): string | undefined {
  const name = entryFor(component, kind);
  if (name === undefined) return undefined;
  const { content, author } = givenVerse(component, document);
  if (name in component.values) return component.values[name];
  if (kind === 'sentence-content') return content;
  return hasGivenVerse(component, document) ? author : '';
}

/** A verse from the library, with its author wherever the page names him. */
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
