/*
 * Checks that the computed wait keeps two successive moods of a row apart.
 */
import { START, WAY, waitBetween } from './DanmuRow';

test.each([
  ['a slow long one before a fast one', 12000, 480, 7000],
  ['a fast short one before a slow one', 7000, 100, 12000],
  ['two with the same speed', 9000, 280, 9000],
])('moods in a row don’t overlap on the screen: %s', (_name, duration, width, nextDuration) => {
  const wait = waitBetween({ duration, width }, { duration: nextDuration });
  const left = (time: number, flight: number) => START - (time / flight) * WAY;
  // Begins when the second mood starts and ends when the right edge of the first leaves the
  // screen.
  for (let time = wait; left(time, duration) + width > 0; time += 50) {
    expect(left(time - wait, nextDuration)).toBeGreaterThan(left(time, duration) + width);
  }
});
