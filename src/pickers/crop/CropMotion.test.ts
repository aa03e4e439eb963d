/*
 * Plays touches, pans and releases through CropMotion under fake timers, so that they follow each
 * other without real time passing.
 */
import { fitted } from '@/widgets/zoom/placement';

import { CropMotion } from './CropMotion';

it('shows the whole picture again after a double tap, but not after two quick flicks', () => {
  jest.useFakeTimers();
  const motion = new CropMotion({ width: 1200, height: 800 }, 1);
  motion.pinch(2);
  // The last round has no pan, so only `release` keeps its touch from pairing with the taps below.
  for (const distance of [30, 30, 0]) {
    motion.touch();
    // Phones report a very quick flick only by its end.
    if (distance) motion.pan(-distance, 0);
    motion.release();
  }
  // The two pans of 30 points add up to -60. At scale 2 the picture is 500 points wide and may
  // move by 125, so nothing slides back.
  expect(motion.placement).toEqual({ scale: 2, x: -60, y: 0 });
  for (let tap = 0; tap < 2; tap++) motion.touch();
  expect(motion.placement).toEqual(fitted);
  jest.useRealTimers();
});
