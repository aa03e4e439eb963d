/*
 * Draws a round handle on the corner of its parent and passes drags on to the caller, which does
 * the resizing.
 */
import { StyleSheet, View } from 'react-native';

import { GestureArea } from '@/editor/workbench/gestures/GestureArea';
import { IconFonts } from '@/kit/IconFonts';
import { Constants } from '@/services/Constants';

import type { Point } from '../layout/rotation';

interface Props {
  /**
   * Enlarges the handle around its centre. The offsets of -14 are half its size of 28, so the
   * centre stays exactly on the corner at any scale.
   */
  scale?: number;
  onDrag: (distance: Point) => void;
  onDragEnd: () => void;
}

/** The handle at the lower right corner of a stamp or a text, with which the user resizes it. */
export const ResizeHandle = ({ scale = 1, onDrag, onDragEnd }: Props) => (
  <View {...notCaptured} style={[styles.corner, { transform: [{ scale }] }]}>
    <GestureArea onDrag={onDrag} onDragEnd={onDragEnd}>
      <View aria-label="改变大小" style={styles.handle}>
        <IconFonts name="expand" size={14} color="#fff" />
      </View>
    </GestureArea>
  </View>
);

/**
 * In react-native-web this becomes the attribute `data-captured="no"`. The cast is needed because
 * the `View` props of React Native don't declare `dataSet`.
 */
const notCaptured = { dataSet: { captured: 'no' } } as object;

const styles = StyleSheet.create({
  corner: { position: 'absolute', right: -14, bottom: -14 },
  handle: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Constants.color.yellow,
    transform: [{ rotate: '90deg' }],
  },
});
