import { StyleSheet, View } from 'react-native';
import Svg from 'react-native-svg';

import type { LetterDrawingProps } from './LetterDrawing.types';
import { system } from './system';

/**
 * The largest size of an SVG drawing, in pixels. Android crashes if a drawing takes 100 MB of memory, and iPhones don't
 * show drawings whose longer side exceeds `longestSide`.
 */
const mostPixels = 4096 ** 2;
const longestSide = 8192;

/**
 * An SVG drawing of any size, on top of the view that contains it. Drawings above the size limits are rendered smaller
 * and scaled up.
 */
export function LetterDrawing({ children, size, reach, growth = 1 }: LetterDrawingProps & { growth?: number }) {
  const pixels = [size.width * system.pixelRatio, size.height * system.pixelRatio];
  const scale = Math.max(growth, Math.sqrt((pixels[0] * pixels[1]) / mostPixels), Math.max(...pixels) / longestSide);
  const [width, height] = [size.width, size.height].map((side) => Math.ceil(side / scale));
  return (
    <View style={[styles.drawing, { left: -reach, top: -reach, transform: [{ scale }] }]}>
      <Svg width={width} height={height} viewBox={`0 0 ${width * scale} ${height * scale}`}>
        {children}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  drawing: { position: 'absolute', transformOrigin: 'top left', pointerEvents: 'none' },
});
