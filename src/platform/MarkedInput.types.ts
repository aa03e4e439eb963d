import type { Ref } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

/** A range of a text, or the selection in it, in UTF-16 code units. An empty range is a cursor. */
export interface TextRange {
  start: number;
  end: number;
}

export interface MarkedInputHandle {
  focus(): void;
  /** Runs `action` immediately or, while an input method is composing characters, after the composition. */
  afterComposition(action: () => void): void;
}

export interface MarkedInputProps {
  ref?: Ref<MarkedInputHandle>;
  /**
   * The text from the last `onChange`, or a text that replaces it. Don't replace the text while an input method is
   * composing characters (see `afterComposition`).
   */
  text: string;
  /** The selection to set when `text` changes to something that the user didn't type. Ignored otherwise. */
  selection: TextRange;
  /** The highlighted ranges, in ascending order. */
  marks: readonly TextRange[];
  markColor: string;
  textStyle: TextStyle;
  /**
   * The background colour of the field. It must be dark and the text light, because browsers highlight ranges by
   * multiplying colours.
   */
  ground: string;
  /** The field grows with its text until it reaches the maximum height in this style. Then it scrolls. */
  style?: StyleProp<ViewStyle>;
  placeholder?: string;
  placeholderColor?: string;
  /** `cursor` is the position at the end of the change. */
  onChange: (text: string, cursor: number) => void;
  onSelect: (selection: TextRange) => void;
  /** Called with the height of the whole text, including lines that are scrolled out of view. */
  onTextHeight?: (height: number) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Called when the user presses Enter to send the text (see `keyboard.sendOnEnter`). */
  onEnter?: () => void;
}
