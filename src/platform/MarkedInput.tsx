import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import type { MarkedInputProps, TextRange } from './MarkedInput.types';
import { markedText } from './markedText';

/** A text field of several lines in which some stretches of the text stand out. */
export function MarkedInput(props: MarkedInputProps) {
  const { ref, text, selection, marks, markColor, textStyle, style, placeholder, placeholderColor } = props;
  const field = useRef<TextInput>(null);
  const typed = useRef(text);

  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    afterComposition: (action) => action(),
  }));

  useLayoutEffect(() => {
    if (text === typed.current) return;
    typed.current = text;
    field.current?.setSelection(selection.start, selection.end);
  }, [text, selection]);

  return (
    <TextInput
      ref={field}
      multiline
      allowFontScaling={false}
      placeholder={placeholder}
      placeholderTextColor={placeholderColor}
      style={[styles.field, textStyle, style]}
      onChange={({ nativeEvent }) => {
        // Phones tell the selection as well, which the types don't know.
        const change = nativeEvent as typeof nativeEvent & { selection: TextRange };
        typed.current = change.text;
        props.onChange(change.text, change.selection.end);
      }}
      onSelectionChange={({ nativeEvent }) => props.onSelect(nativeEvent.selection)}
      onContentSizeChange={({ nativeEvent }) => props.onTextHeight?.(nativeEvent.contentSize.height)}
      onFocus={props.onFocus}
      onBlur={props.onBlur}
    >
      {markedText(text, marks, { color: markColor, backgroundColor: `${markColor}1a` })}
    </TextInput>
  );
}

const styles = StyleSheet.create({ field: { padding: 0, textAlignVertical: 'top' } });
