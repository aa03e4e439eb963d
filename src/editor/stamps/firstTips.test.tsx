/*
 * Checks that the hint about tapping and dragging appears once for date stamps, and only if the
 * sentence is on the photo.
 */
import { act, render } from '@testing-library/react-native';

import { toastStore } from '@/services/toasts';

import { Date1, Date2 } from './dateStamps';

test('the first date stamp on a photo shows a hint on how to use it', async () => {
  jest.useFakeTimers();
  const said = () => toastStore.current().map(({ content }) => content);
  const photo = { width: 300, height: 300 };
  const pass = () => act(() => jest.advanceTimersByTimeAsync(500));

  // This silent case must come first, because after the hint has been shown its absence would
  // prove nothing.
  render(<Date1 photo={{ ...photo, imageStyle: 4 }} />);
  await pass();
  expect(said()).toEqual([]);
  render(<Date1 photo={{ ...photo, imageStyle: 0 }} />);
  await pass();
  expect(said()).toEqual(['点一下换颜色，拖动换位置']);

  // Lets the first hint disappear, so that an empty list afterwards means that the other stamp
  // added none.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  render(<Date2 photo={{ ...photo, imageStyle: 0 }} />);
  await pass();
  expect(said()).toEqual([]);
  jest.useRealTimers();
});
