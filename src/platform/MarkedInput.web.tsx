import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import type { MarkedInputProps } from './MarkedInput.types';
import { markedText } from './markedText';

/**
 * A browser's text field has one colour for all its text. An unseen copy of the text lies over it, in which
 * the marked stretches tint what shines through. The copy also tells how high the text is.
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
      // The field's own report of the last characters comes first.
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
    // Placing the cursor gives the field the focus in some browsers, so without it that waits.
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
      />
      <Text
        ref={copy as never}
        aria-hidden
        style={[textStyle, styles.copy]}
        onLayout={({ nativeEvent }) => props.onTextHeight?.(nativeEvent.layout.height)}
      >
        {markedText(text, marks, { backgroundColor: markColor })}
        {/* Gives a line that has just begun its height. */}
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
