import { render, screen } from '@testing-library/react-native';
import { StyleSheet, View } from 'react-native';
import { FeFlood, FeGaussianBlur, Text } from 'react-native-svg';

import { ShadowBelow } from './SoftShadow';
import { system } from './system';

jest.mock('./system', () => ({ system: {} }));

/** The blur in pixels that the native code of react-native-svg renders for a given `stdDeviation`. */
const blurOf = {
  ios: (told: number) => told * system.pixelRatio,
  android: (told: number) => (told > 0 ? 0.4 * Math.min(2 * told, 25) + 0.6 : 0),
};

it.each([
  ['ios', 3, 8],
  ['android', 3, 1],
  ['android', 2.625, 2.4],
  ['android', 3, 30],
] as const)('draws a shadow on %s at %d pixels per point with a blur of %d points', (os, pixelRatio, softness) => {
  Object.assign(system, { os, pixelRatio });
  render(
    <ShadowBelow softness={softness} size={{ width: 300, height: 100 }} reach={0}>
      <Text>春</Text>
    </ShadowBelow>,
  );
  const { transform } = StyleSheet.flatten(screen.UNSAFE_getAllByType(View)[0].props.style);
  const blur = blurOf[os](screen.UNSAFE_getByType(FeGaussianBlur).props.stdDeviation as number);
  expect((blur * transform[0].scale) / pixelRatio).toBeCloseTo(softness, 1);
});

it.each([
  ['#00000080', '#00000080'],
  ['none', 'black'],
  [undefined, 'black'],
])('passes a valid colour to phones for the shadow colour %s', (color, drawn) => {
  Object.assign(system, { os: 'android', pixelRatio: 3 });
  render(
    <ShadowBelow softness={2} color={color} size={{ width: 30, height: 10 }} reach={0}>
      <Text>春</Text>
    </ShadowBelow>,
  );
  expect(screen.UNSAFE_getByType(FeFlood).props.floodColor).toBe(drawn);
});
