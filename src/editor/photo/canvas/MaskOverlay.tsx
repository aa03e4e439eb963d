import { StyleSheet, View, type ViewStyle } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { MaskLayer, Size } from '../../component';

interface Props {
  mask: MaskLayer;
  canvas: Size;
}

/** Covers the photo, except for the shape that the mask leaves open. */
export function MaskOverlay({ mask: { parameter, color = '#FFFFFF', isStretching }, canvas }: Props) {
  const { width, height, square, sideBand, topBand, lowerBand } = maskBands(canvas);
  const source = pictureSource(parameter!);
  if (isStretching === 1) {
    return (
      <View pointerEvents="none" style={styles.overlay}>
        <ComingPicture source={source} tintColor={color} resizeMode="stretch" style={{ width, height }} />
      </View>
    );
  }
  const band = (style: ViewStyle) => <View style={[{ backgroundColor: color }, style]} />;
  return (
    <View pointerEvents="none" style={styles.overlay}>
      {topBand > 0 && band({ width, height: topBand + seam, marginBottom: -seam })}
      <View style={styles.row}>
        {sideBand > 0 && band({ width: sideBand + seam, marginRight: -seam })}
        <ComingPicture source={source} tintColor={color} resizeMode="cover" style={{ width: square, height: square }} />
        {sideBand > 0 && band({ width: sideBand + seam, marginLeft: -seam })}
      </View>
      {topBand > 0 && band({ width, height: lowerBand + seam, marginTop: -seam })}
    </View>
  );
}

/**
 * The overlap of the bands and the mask picture, in points. Without it, the photo would show between them on a scaled
 * canvas.
 */
const seam = 1;

/**
 * How a mask covers a canvas: the mask picture is a square in the centre, with plain bands beside it. All lengths are
 * in whole points.
 */
interface MaskBands extends Size {
  square: number;
  /** The width of the bands to the left and right of the square. */
  sideBand: number;
  topBand: number;
  /**
   * The height of the band below the square: slightly more than the remaining space, so that no line of the photo shows
   * below it.
   */
  lowerBand: number;
}

export function maskBands(canvas: Size): MaskBands {
  const [width, height] = [canvas.width / Screen.pixelRatio, canvas.height / Screen.pixelRatio];
  const square = Math.ceil(Math.min(width, height));
  const topBand = Math.ceil(Math.max(height - width, 0) / 2);
  return {
    width: Math.ceil(width),
    height: Math.ceil(height),
    square,
    sideBand: Math.ceil(Math.max(width - height, 0) / 2),
    topBand,
    lowerBand: Math.ceil(height) - topBand - square + 2,
  };
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', left: 0, top: 0 },
  row: { flexDirection: 'row' },
});
