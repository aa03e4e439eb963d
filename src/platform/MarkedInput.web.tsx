import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { keyboard } from './keyboard';
import type { MarkedInputProps } from './MarkedInput.types';
import { markedText } from './markedText';

/**
 * In browsers all text of a text field has the same colour. Therefore an invisible copy of the text covers the field,
 * and the backgrounds of its highlighted ranges tint the text below. The height of the copy is the height of the text,
 * so browsers must not translate it.
 */
export function MarkedInput(props: MarkedInputProps) {
  const { ref, text, selection, marks, markColor, textStyle, ground, style, placeholder, placeholderColor } = props;
  const field = useRef<HTMLTextAreaElement>(null);
  const copy = useRef<HTMLElement>(null);
  const typed = useRef(text);
  const isComposing = useRef(false);
  const isCursorMisplaced = useRef(false);

  const placeCursor = () => field.current!.setSelectionRange(selection.start, selection.end);

  useImperativeHandle(ref, () => ({
    focus() {
      const isMisplaced = isCursorMisplaced.current;
      field.current!.focus();
      if (isMisplaced) placeCursor();
    },
    afterComposition(action) {
      // Runs the action later, because the text field must first report the composed characters to `onChange`.
      const actLater = () => setTimeout(action);
      if (isComposing.current) field.current!.addEventListener('compositionend', actLater, { once: true });
      else action();
    },
  }));

  useLayoutEffect(() => {
    const { current } = field;
    const listening = new AbortController();
    const options = { signal: listening.signal };
    current!.addEventListener('compositionstart', () => (isComposing.current = true), options);
    current!.addEventListener('compositionend', () => (isComposing.current = false), options);
    return () => listening.abort();
  }, []);

  useLayoutEffect(() => {
    if (text === typed.current) return;
    typed.current = text;
    // Some browsers focus a text field when its selection is set. If the field isn't focused, `focus` sets the
    // selection later.
    isCursorMisplaced.current = document.activeElement !== field.current;
    if (!isCursorMisplaced.current) placeCursor();
  });

  return (
    <View style={[styles.frame, { backgroundColor: ground }, style]}>
      <TextInput
        ref={field as never}
        multiline
        value={text}
        placeholder={placeholder}
        placeholderTextColor={placeholderColor}
        style={[styles.field, textStyle]}
        onChange={({ nativeEvent }) => {
          typed.current = nativeEvent.text;
          props.onChange(nativeEvent.text, field.current!.selectionEnd);
        }}
        onSelectionChange={({ nativeEvent }) => props.onSelect(nativeEvent.selection)}
        onScroll={() => (copy.current!.style.transform = `translateY(${-field.current!.scrollTop}px)`)}
        onFocus={() => {
          isCursorMisplaced.current = false;
          props.onFocus?.();
        }}
        onBlur={props.onBlur}
        {...(props.onEnter && keyboard.sendOnEnter(props.onEnter))}
      />
      <Text
        ref={copy as never}
        aria-hidden
        {...({ translate: 'no' } as object)}
        style={[textStyle, styles.copy]}
        onLayout={({ nativeEvent }) => props.onTextHeight?.(nativeEvent.layout.height)}
      >
        {markedText(text, marks, { backgroundColor: markColor })}
        {/* A zero-width space gives a new, still empty line its height. */}
        {'\u200b'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  field: {
    ...StyleSheet.absoluteFill,
    width: '100%',
    height: '100%',
    outlineStyle: 'none',
    scrollbarWidth: 'none',
  } as object,
  copy: { color: 'transparent', mixBlendMode: 'multiply', pointerEvents: 'none' },
});
