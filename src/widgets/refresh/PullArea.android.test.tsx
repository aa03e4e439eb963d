/*
 * Simulates pan gestures on the Android `PullArea` and checks when they are enabled and when they
 * start a refresh.
 */
import { act, render } from '@testing-library/react-native';
import { Gesture, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { PullArea } from './PullArea.android';
import { RefreshMotion } from './RefreshMotion';

type Pan = ReturnType<typeof Gesture.Pan>;

it('pulls a list only when it is scrolled to its top', () => {
  const pans: Pan[] = [];
  const makePan = Gesture.Pan;
  // `PullArea` creates a new gesture when `isAtTop` changes, so the last one in `pans` is current.
  // The original function is saved first, as the mock would otherwise call itself.
  jest.spyOn(Gesture, 'Pan').mockImplementation(() => (pans.push(makePan()), pans.at(-1)!));

  const onRefresh = jest.fn();
  const motion = new RefreshMotion();
  const stop = motion.start(onRefresh);
  render(<PullArea motion={motion} />);
  const pull = (translationY: number) =>
    fireGestureHandler<Pan>(pans.at(-1)!, [
      { state: State.BEGAN, translationY: 0 },
      { state: State.ACTIVE, translationY: 10 },
      { translationY },
      { state: State.END, translationY },
    ]);

  // `stretch` turns 100 points into -60, which is too short; 200 points become -120.
  pull(100);
  expect(onRefresh).not.toHaveBeenCalled();
  act(() => motion.follow(50));
  expect(pans.at(-1)!.config.enabled).toBe(false);
  act(() => motion.follow(0));
  expect(pans.at(-1)!.config.enabled).toBe(true);
  pull(200);
  expect(onRefresh).toHaveBeenCalledTimes(1);
  stop();
});
