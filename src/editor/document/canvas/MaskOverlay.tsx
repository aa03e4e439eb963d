/*
 * Lays a mask over the canvas, either as one picture stretched to its full size or as a square
 * picture with plain bands filling the room around it. Both the picture and the bands take the
 * mask's colour, white by default, and touches pass through to what lies below.
 */
import { Image, StyleSheet, View } from 'react-native';

import { pictureSource } from '@/templates/pictures';

import { maskBands } from '../maskBands';
import type { MaskLayer, Size } from '../types';

interface Props {
  mask: MaskLayer;
  canvas: Size;
}

/** Covers the photo but for the mask's shape. */
export function MaskOverlay({ mask: { parameter, color = '#FFFFFF', isStretching }, canvas }: Props) {
  const { width, height, square, sideBand, topBand, lowerBand } = maskBands(canvas);
  // Needs a mask that has a `parameter`: the assertion checks nothing at run time.
  const source = pictureSource(parameter!);
  if (isStretching === 1) {
    return (
      <View pointerEvents="none" style={styles.overlay}>
        <Image source={source} tintColor={color} resizeMode="stretch" style={{ width, height }} />
      </View>
    );
  }
  // The bands must have the tint's colour, or the square's edges would show.
  const band = (bandWidth: number, bandHeight: number) => (
    <View style={{ width: bandWidth, height: bandHeight, backgroundColor: color }} />
  );
  return (
    <View pointerEvents="none" style={styles.overlay}>
      {band(width, topBand)}
      <View style={styles.row}>
        {band(sideBand, square)}
        <Image source={source} tintColor={color} resizeMode="cover" style={{ width: square, height: square }} />
        {band(sideBand, square)}
      </View>
      {band(width, lowerBand)}
    </View>
  );
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', left: 0, top: 0 },
  row: { flexDirection: 'row' },
});
