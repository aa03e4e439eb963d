/*
 * Checks, for a wide and a tall canvas at two pixels per point, how a mask's square and its bands
 * are measured.
 */
import { Screen } from '@/theme/Screen';

import { maskBands } from './MaskOverlay';

beforeEach(() => {
  Screen.pixelRatio = 2;
});

// In the tall case 1001 pixels are 500.5 points, rounded up to 501; the top band is 250.5 / 2,
// rounded up to 126, and the lower one 501 - 126 - 250 + 2 = 127.
it.each([
  [
    { width: 1000, height: 500 },
    { width: 500, height: 250, square: 250, sideBand: 125, topBand: 0, lowerBand: 2 },
  ],
  [
    { width: 500, height: 1001 },
    { width: 250, height: 501, square: 250, sideBand: 0, topBand: 126, lowerBand: 127 },
  ],
])('covers a canvas of %j with a mask', (size, bands) => {
  expect(maskBands(size)).toEqual(bands);
});
