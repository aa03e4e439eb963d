import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { keyboard } from './keyboard';
import type { MarkedInputProps, TextRange } from './MarkedInput.types';
import { markedText } from './markedText';
import { system } from './system';

/** A multiline text field that highlights ranges of its text. */
export function MarkedInput(props: MarkedInputProps) {
  const { ref, text, selection, marks, markColor, textStyle, style, placeholder, placeholderColor } = props;
  const field = useRef<TextInput>(null);
  const typed = useRef(text);

  useImperativeHandle(ref, () => ({
    focus: () => keyboard.callFor(field.current),
    afterComposition: (action) => action(),
  }));

  useLayoutEffect(() => {
    if (text === typed.current) return;
    // Android sets the cursor before it changes the text, and then keeps the cursor's distance from the end of the text
    // (`ReactTextInputManager.kt`).
    const shift = system.os === 'android' ? typed.current.length - text.length : 0;
    typed.current = text;
    field.current?.setSelection(selection.start + shift, selection.end + shift);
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
        // On phones the change event of a `TextInput` also contains the selection, which is missing in React Native's
        // types.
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
