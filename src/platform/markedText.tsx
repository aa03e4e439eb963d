import { Text, type TextStyle } from 'react-native';

import type { TextRange } from './MarkedInput.types';

/** Splits a text into highlighted ranges, which are rendered in `markStyle`, and the text between them. */
export function markedText(text: string, marks: readonly TextRange[], markStyle: TextStyle) {
  const pieces = marks.flatMap(({ start, end }, index) => [
    text.slice(index && marks[index - 1].end, start),
    <Text key={index} style={markStyle}>
      {text.slice(start, end)}
    </Text>,
  ]);
  return [...pieces, text.slice(marks.at(-1)?.end ?? 0)];
}
