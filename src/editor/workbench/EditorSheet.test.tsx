/*
 * Feeds made-up events to the listener registered with `Keyboard` and reads from the spied
 * `Animated.timing` where the sheet slides. The spies are shared by all tests, so the helpers look
 * only at the last call. A tall keyboard is checked by the sheet's height and the `onRaise`
 * argument.
 */
import { act, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { Animated, Keyboard, type KeyboardEvent, StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';

import { EditorSheet, SHEET_HEIGHT, SHEET_REST } from './EditorSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const timing = jest.spyOn(Animated, 'timing');
const listen = jest.spyOn(Keyboard, 'addListener');

const place = () => timing.mock.lastCall?.[1].toValue;
const keyboard = (height: number) =>
  act(() => listen.mock.lastCall![1]({ endCoordinates: { screenY: Screen.height - height } } as KeyboardEvent));

// 300 points raise the sheet to 380 + 300 = 680, or without `textInputOffset` to 450 + 300 = 750.
// A keyboard of 50 points has to count as closed: the sheet stays at 450.
it.each([
  // props of the sheet, height of the keyboard, offset of the sheet while the keyboard is open
  [{ textInputOffset: 380 }, 300, -680],
  [{}, 300, -750],
  [{ textInputOffset: 380 }, 50, -450],
])(
  'an open sheet with %j is raised by a keyboard of %d points to %d, and returns when the keyboard closes',
  (props, height, lifted) => {
    const sheet = createRef<EditorSheet>();
    render(<EditorSheet ref={sheet} {...props} />);
    timing.mockClear();
    keyboard(height);
    expect(timing).not.toHaveBeenCalled();

    act(() => sheet.current!.showEditor(-450));
    expect(place()).toBe(-450);
    keyboard(height);
    expect(place()).toBe(lifted);
    keyboard(0);
    expect(place()).toBe(-450);

    act(() => sheet.current!.hideEditor());
    keyboard(height);
    // The hidden sheet ignores the keyboard, so the last target is still that of `hideEditor`.
    expect(place()).toBe(0);
  },
);

it('is shortened when the keyboard would raise it under the navigation bar', () => {
  const sheet = createRef<EditorSheet>();
  const onRaise = jest.fn();
  render(
    <EditorSheet ref={sheet} onRaise={onRaise}>
      <View testID="panel" />
    </EditorSheet>,
  );
  act(() => sheet.current!.showEditor(-SHEET_REST));
  const height = () => StyleSheet.flatten(screen.getByTestId('panel').parent!.parent!.props.style).height;
  const room = 200;
  // Leaves 200 points below the navigation bar: a sheet of 315 points must lose 115.
  keyboard(Screen.height - Screen.navBarHeight - room);
  expect([height(), onRaise.mock.lastCall]).toEqual([room, [Screen.navBarHeight]]);
  keyboard(0);
  expect([height(), onRaise.mock.lastCall]).toEqual([SHEET_HEIGHT, [undefined]]);
});
