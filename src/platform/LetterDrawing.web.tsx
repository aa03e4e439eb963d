import { StyleSheet } from 'react-native';
import Svg from 'react-native-svg';

import type { LetterDrawingProps } from './LetterDrawing.types';

/** A drawing of any size, over the box that it stands in, which says what is written. */
export const LetterDrawing = ({ children, size, reach }: LetterDrawingProps) => (
  <Svg aria-hidden {...size} style={[styles.drawing, { left: -reach, top: -reach }]}>
    {children}
  </Svg>
);

const styles = StyleSheet.create({ drawing: { position: 'absolute', overflow: 'visible', pointerEvents: 'none' } });
