import { StyleSheet } from 'react-native';

import { textShadow, withRoom } from './textShadow';

jest.mock('./system', () => ({ system: { os: 'android', pixelRatio: 3 } }));

it.each([1, 3, 12])('draws a shadow with a radius of %d as soft on Android as in browsers', (radius) => {
  const { textShadowRadius, textShadowOffset } = textShadow({ radius, x: -2, y: 1 });
  // The standard deviation of the blur that Android draws for a radius in pixels.
  const deviation = 0.57735 * textShadowRadius! + 0.5;
  expect(deviation / 3).toBeCloseTo(radius / 2, 1);
  expect(textShadowOffset).toEqual({ width: -6, height: 3 });
});

it('adds padding for tall glyphs of handwriting fonts without moving the lines around', () => {
  const style = StyleSheet.flatten(withRoom({ fontFamily: 'Pacifico', fontSize: 20, lineHeight: 20, marginTop: 3 }));
  // The glyphs of "g" and "y" in the font Pacifico extend 0.38 font sizes below a line that is as high as the font
  // size.
  for (const room of [style.paddingTop, style.paddingBottom]) expect(room).toBeGreaterThan(0.38 * 20);
  expect(Number(style.marginTop) + Number(style.paddingTop)).toBeCloseTo(3);
  expect(Number(style.marginBottom) + Number(style.paddingBottom)).toBeCloseTo(0);
});
