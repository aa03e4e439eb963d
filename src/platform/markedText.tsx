import { Text, type TextStyle } from 'react-native';

import type { TextRange } from './MarkedInput.types';

/** A text in pieces, with the marked ones in their own style. */
export function markedText(text: string, marks: readonly TextRange[], markStyle: TextStyle) {
  const pieces = marks.flatMap(({ start, end }, place) => [
    text.slice(place && marks[place - 1].end, start),
    <Text key={place} style={markStyle}>
      {text.slice(start, end)}
    </Text>,
  ]);
  return [...pieces, text.slice(marks.at(-1)?.end ?? 0)];
}
