import { StyleSheet, View, type ViewStyle } from 'react-native';

import { ComingPicture } from '@/platform/ComingPicture';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';

import type { MaskLayer, Size } from '../../component';

interface Props {
  mask: MaskLayer;
  canvas: Size;
}

/** Covers the photo but for the mask's shape. */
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

/** The bands reach a little under the picture: a scaled canvas would show the photo between them. */
const seam = 1;

/** How a mask covers a canvas: a square in the middle, and plain bands beside it. In whole points. */
interface MaskBands extends Size {
  square: number;
  /** Left and right of the square. */
  sideBand: number;
  topBand: number;
  /** A little more than the rest, so that no line of the photo shows below it. */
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
