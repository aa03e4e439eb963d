import { render, screen } from '@testing-library/react-native';
import Svg, { FeGaussianBlur, Text } from 'react-native-svg';

import { SoftShadow } from './SoftShadow';
import { system } from './system';

jest.mock('./system', () => ({ system: {} }));

/** What the drawing package's native code makes of a number, in pixels. */
const blurOf = {
  ios: (told: number) => told * system.pixelRatio,
  android: (told: number) => (told > 0 ? 0.4 * Math.min(2 * told, 25) + 0.6 : 0),
};

it.each([
  ['ios', 3, 8],
  ['android', 3, 1],
  ['android', 2.625, 2.4],
  ['android', 3, 8],
] as const)('is as soft on %s with %d pixels in a point as was asked for: %d', (os, pixelRatio, softness) => {
  Object.assign(system, { os, pixelRatio });
  render(
    <Svg>
      <SoftShadow softness={softness}>
        <Text>春</Text>
      </SoftShadow>
    </Svg>,
  );
  const blurs = screen.UNSAFE_getAllByType(FeGaussianBlur).map(({ props }) => blurOf[os](props.stdDeviation as number));
  expect(Math.hypot(...blurs) / pixelRatio).toBeCloseTo(softness, 1);
});
