import { StyleSheet } from 'react-native';
import Svg from 'react-native-svg';

import type { LetterDrawingProps } from './LetterDrawing.types';

/**
 * An SVG drawing of any size, on top of the view that contains it. Screen readers skip the drawing and read the text of
 * that view.
 */
export const LetterDrawing = ({ children, size, reach }: LetterDrawingProps) => (
  <Svg aria-hidden {...size} style={[styles.drawing, { left: -reach, top: -reach }]}>
    {children}
  </Svg>
);

const styles = StyleSheet.create({ drawing: { position: 'absolute', overflow: 'visible', pointerEvents: 'none' } });
