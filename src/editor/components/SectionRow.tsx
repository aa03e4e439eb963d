/*
 * Lays out a labelled row of options by handing its children to ControlRow, along with a small
 * text button for the right end if there is a text for it.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

import { ControlRow } from '../document/controls/ControlRow';

interface Props {
  subject: string;
  style?: StyleProp<ViewStyle>;
  /** The label of a button at the right end. */
  moreText?: string;
  onMore?: () => void;
  children: ReactNode;
}

/** A labelled row of things to choose from. */
export function SectionRow({ subject, style, moreText, onMore, children }: Props) {
  // The text alone decides whether there is a button: without moreText, onMore is never called.
  const more = moreText && (
    <Touchable style={styles.more} onPress={onMore}>
      <Text maxScale={1} style={styles.text}>
        {moreText}
      </Text>
    </Touchable>
  );
  return (
    <ControlRow subject={subject} style={style} more={more}>
      {children}
    </ControlRow>
  );
}

/**
 * The height of 40 gives the small text a taller area to tap.
 */
const styles = StyleSheet.create({
  more: { height: 40, justifyContent: 'center' },
  text: { fontSize: 12, opacity: 0.7, color: Theme.common.fontColor },
});
