/** What somebody has written on a picture, for the template that it takes next. */
import type { DataField } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';

import type { PlacedComponent, Values, MarkupDocument } from './document';
import { authorLine } from './moment';
import { isNewText, takesSentence } from './values';

type Kind = NonNullable<DataField['dataType']>;

/** What a component says of the verse, or of whose it is; undefined: it has no place for that. */
function said(component: PlacedComponent, kind: Kind, sentence: SentenceRecord): string | undefined {
  const { definition, values } = component;
  const { data = {} } = definition;
  const name = Object.keys(data).find((each) => data[each].dataType === kind);
  if (!name) return undefined;
  const ofPage = kind === 'sentence-content' ? (sentence.content ?? '') : authorLine(sentence);
  return values[name] ?? (takesSentence(component) ? ofPage : data[name].default);
}

/** Its verse, as it is on the picture: the first one, which may have been written anew, or chosen in place of another. */
export function verseOf({ sentence, components }: MarkupDocument): SentenceRecord | undefined {
  const ofPage = sentence ?? {};
  const placed = Object.values(components);
  const words = (component: PlacedComponent) => said(component, 'sentence-content', ofPage);
  const author = (component: PlacedComponent) => said(component, 'sentence-source', ofPage);

  const verse = placed.find((each) => words(each) && !isNewText(words(each)));
  // Templates may have its author somewhere else.
  const signed = [...(verse ? [verse] : []), ...placed.filter(takesSentence)].find(
    (each) => author(each) !== undefined,
  );
  const content = verse ? words(verse) : ofPage.content;
  const source = signed ? author(signed) : authorLine(ofPage);
  return content === ofPage.content && source === authorLine(ofPage) ? sentence : { content, author: source };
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
