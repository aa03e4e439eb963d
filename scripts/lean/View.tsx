/** The browser's views, as the package draws them, with less to keep for each. */
import { useContext } from 'react';
import { StyleSheet } from 'react-native';
import TextAncestorContext from 'react-native-web/dist/exports/Text/TextAncestorContext';

import { type HostProps, useHost } from './useHost';

/**
 * Within a text, the view becomes `inline-flex` and flows with the words, unless the caller's
 * style, which comes last, sets another `display`. The combined list must follow the spread props,
 * or their own `style` would replace it.
 */
export default function View(props: HostProps) {
  const isInText = useContext(TextAncestorContext);
  return useHost('div', { ...props, style: [styles.view$raw, isInText && styles.inline, props.style] });
}

/**
 * Views don't shrink in a full row or column by default, because `flexShrink` is 0 here and 1 in
 * CSS.
 */
const styles = StyleSheet.create<any>({
  view$raw: {
    alignContent: 'flex-start',
    alignItems: 'stretch',
    backgroundColor: 'transparent',
    border: '0 solid black',
    boxSizing: 'border-box',
    display: 'flex',
    flexBasis: 'auto',
    flexDirection: 'column',
    flexShrink: 0,
    listStyle: 'none',
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: 'relative',
    textDecoration: 'none',
    zIndex: 0,
  },
  inline: { display: 'inline-flex' },
});
