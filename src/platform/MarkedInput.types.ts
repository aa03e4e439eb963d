import type { Ref } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

/** A stretch of a text or a selection in it, in UTF-16 units. Without length it is a cursor. */
export interface TextRange {
  start: number;
  end: number;
}

export interface MarkedInputHandle {
  focus(): void;
  /** Acts now, or as soon as the letters being typed have become characters. */
  afterComposition(action: () => void): void;
}

export interface MarkedInputProps {
  ref?: Ref<MarkedInputHandle>;
  /**
   * What `onChange` brought last, or a text in its place. Never replace a text because of letters that an
   * input method is still turning into characters.
   */
  text: string;
  /** Taken together with a text that the user didn't type. */
  selection: TextRange;
  /** The stretches that stand out, in their order. */
  marks: readonly TextRange[];
  markColor: string;
  textStyle: TextStyle;
  /** The colour that the field lies on: a dark one, below a light text. */
  ground: string;
  /** The field grows with its text as far as its style allows, and scrolls from there on. */
  style?: StyleProp<ViewStyle>;
  placeholder?: string;
  placeholderColor?: string;
  /** `cursor` is where the change ended. */
  onChange: (text: string, cursor: number) => void;
  onSelect: (selection: TextRange) => void;
  /** Told the height of the whole text, also of what has scrolled out of sight. */
  onTextHeight?: (height: number) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}
