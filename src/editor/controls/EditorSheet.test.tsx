/*
 * Checks where the sheet moves when it is shown or hidden and when the keyboard comes and goes.
 * Places are read from the target of the latest Animated.timing call, and the keyboard is imitated
 * by calling the listener that was registered last.
 */
import { act, render } from '@testing-library/react-native';
import { createRef } from 'react';
import { Animated, Keyboard, type KeyboardEvent } from 'react-native';

import { Screen } from '@/theme/Screen';

import { EditorSheet } from './EditorSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const timing = jest.spyOn(Animated, 'timing');
const listen = jest.spyOn(Keyboard, 'addListener');

const place = () => timing.mock.lastCall?.[1].toValue;
/**
 * The event carries the keyboard's top edge, so a height of 0 puts it at the bottom of the screen,
 * which means closed.
 */
const keyboard = (height: number) =>
  act(() => listen.mock.lastCall![1]({ endCoordinates: { screenY: Screen.height - height } } as KeyboardEvent));

// Without an input offset the keyboard adds its full height: -500 - 300 = -800. With one, the
// sheet rises to -380 - 300 = -680. A keyboard of 50 would need only -430, so the sheet stays at
// -500.
it.each([
  // sheet, keyboard, place with it, place after it
  [{ contentHeight: 500, textInputOffset: 380 }, 300, -680, -500],
  [{ contentHeight: 500 }, 300, -800, -500],
  [{ contentHeight: 500, textInputOffset: 380 }, 50, -500, -500],
])('a shown sheet with %j lets a keyboard of %d points lift it to %d', (props, height, lifted, left) => {
  const sheet = createRef<EditorSheet>();
  render(<EditorSheet ref={sheet} {...props} />);
  // Forgets earlier animations, so that the next check sees only what the keyboard causes before
  // the sheet is shown.
  timing.mockClear();
  keyboard(height);
  expect(timing).not.toHaveBeenCalled();

  act(() => sheet.current!.showEditor(-450));
  expect(place()).toBe(-450);
  keyboard(height);
  expect(place()).toBe(lifted);
  keyboard(0);
  expect(place()).toBe(left);

  act(() => sheet.current!.hideEditor());
  keyboard(height);
  expect(place()).toBe(0);
});
