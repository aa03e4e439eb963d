import { textShadow } from './textShadow';

jest.mock('./system', () => ({ system: { os: 'android', pixelRatio: 3 } }));

it.each([1, 3, 12])('is as soft on Android as in a browser with a radius of %d', (radius) => {
  const { textShadowRadius, textShadowOffset } = textShadow({ radius, x: -2, y: 1 });
  // What Android's drawing makes of a radius in pixels.
  const deviation = 0.57735 * textShadowRadius! + 0.5;
  expect(deviation / 3).toBeCloseTo(radius / 2, 1);
  expect(textShadowOffset).toEqual({ width: -6, height: 3 });
});
