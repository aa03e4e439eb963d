/** What somebody has written on a picture, for the template that it takes next. */
import type { DataField } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';

import type { PlacedComponent, Values, WorkingDocument } from './document';
import { authorLine } from './moment';
import { isNewText, takesSentence } from './values';

const entryFor = ({ definition: { data = {} } }: PlacedComponent, kind: DataField['dataType']) =>
  Object.keys(data).find((name) => data[name].dataType === kind);

/** Its verse, as it is on the picture: the first one, which may have been written anew, or chosen in place of another. */
export function verseOf(document: WorkingDocument): SentenceRecord | undefined {
  const { sentence = {} } = document;
  const placed = Object.values(document.components);
  function said(
    component: PlacedComponent | undefined,
    kind: DataField['dataType'],
    given?: string,
  ): string | undefined {
    const name = component && entryFor(component, kind);
    if (!name) return given;
    return component.values[name] ?? (takesSentence(component) ? given : component.definition.data![name].default);
  }
  const contentOf = (component?: PlacedComponent) => said(component, 'sentence-content', sentence.content);

  const verse = placed.find(
    (each) => entryFor(each, 'sentence-content') && contentOf(each) && !isNewText(contentOf(each)),
  );
  const signed =
    verse && entryFor(verse, 'sentence-source')
      ? verse
      : placed.find((each) => takesSentence(each) && entryFor(each, 'sentence-source'));
  const [content, source] = [contentOf(verse), said(signed, 'sentence-source', authorLine(sentence))];
  return content === sentence.content && source === authorLine(sentence)
    ? document.sentence
    : { content, author: source };
}

/** By data entry, what was written of place, day and the like. An entry "text" doesn't say what it is about. */
export const notesOf = ({ components }: WorkingDocument): Values =>
  Object.fromEntries(
    Object.values(components).flatMap(({ definition: { data = {}, fields = [] }, values }) =>
      fields
        .filter(({ type, name }) => type === 'text' && name !== 'text' && name in values && !data[name]?.dataType)
        .map(({ name }) => [name, values[name]]),
    ),
  );
