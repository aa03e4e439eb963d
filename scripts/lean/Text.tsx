/** The browser's texts, as the package draws them, with less to keep for each. */
import { type MouseEvent, useContext } from 'react';
import { StyleSheet } from 'react-native';
import TextAncestorContext from 'react-native-web/dist/exports/Text/TextAncestorContext';

import { type HostProps, useHost } from './useHost';

/**
 * Draws a `div`, or a `span` that inherits its look if the context says that another text
 * surrounds it. `useHost` turns the props and styles into the element, and the provider around it
 * tells the texts inside that they are nested.
 */
export default function Text({ numberOfLines = 0, onClick, onPress, selectable, style, ...props }: HostProps) {
  const isInText = useContext(TextAncestorContext);
  // Without stopping the event here, a press on a text within another pressable one would also
  // reach the outer handler.
  const press = (event: MouseEvent) => {
    event.stopPropagation();
    onPress(event);
  };
  // Later styles win: the caller's can replace the defaults and the truncation, but not the
  // pointer cursor or an explicit `selectable`. `dir` stands before the props, so a caller can
  // still set it.
  const element = useHost(isInText ? 'span' : 'div', {
    dir: isInText ? undefined : 'auto',
    ...props,
    onClick: onClick ?? (onPress && press),
    style: [
      numberOfLines > 1 && { WebkitLineClamp: numberOfLines },
      isInText ? styles.textHasAncestor$raw : styles.text$raw,
      numberOfLines === 1 && styles.textOneLine,
      numberOfLines > 1 && styles.textMultiLine,
      style,
      selectable === true && styles.selectable,
      selectable === false && styles.notSelectable,
      onPress && styles.pressable,
    ],
  });
  // A single string contains no components that could read the context, so it needs no provider.
  return isInText || typeof props.children === 'string' ? (
    element
  ) : (
    <TextAncestorContext.Provider value>{element}</TextAncestorContext.Provider>
  );
}

const text = {
  backgroundColor: 'transparent',
  border: '0 solid black',
  boxSizing: 'border-box',
  color: 'black',
  display: 'inline',
  font: '14px System',
  listStyle: 'none',
  margin: 0,
  padding: 0,
  position: 'relative',
  textAlign: 'start',
  textDecoration: 'none',
  whiteSpace: 'pre-wrap',
  wordWrap: 'break-word',
};

const styles = StyleSheet.create<any>({
  text$raw: text,
  textHasAncestor$raw: { ...text, color: 'inherit', font: 'inherit', textAlign: 'inherit', whiteSpace: 'inherit' },
  textOneLine: {
    maxWidth: '100%',
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    wordWrap: 'normal',
  },
  textMultiLine: {
    display: '-webkit-box',
    maxWidth: '100%',
    overflow: 'clip',
    textOverflow: 'ellipsis',
    WebkitBoxOrient: 'vertical',
  },
  notSelectable: { userSelect: 'none' },
  selectable: { userSelect: 'text' },
  pressable: { cursor: 'pointer' },
});
