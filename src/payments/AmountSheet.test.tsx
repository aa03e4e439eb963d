/*
 * Checks what the second page of the sheet does with typed amounts: each case ends in a call of
 * `onChoose`, a toast or neither.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';

import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

import { AmountSheet } from './AmountSheet';

beforeEach(() => jest.useFakeTimers());

// '12.' counts as 12, while '.' passes the field's filter but isn't a number. Empty input does
// nothing.
test.each([
  ['8', 8, undefined],
  ['12.', 12, undefined],
  ['7.99', undefined, '请输入8元以上的金额'],
  ['.', undefined, '请输入正确的金额'],
  ['', undefined, undefined],
])('the input %p results in the amount %p and the toast %p', async (typed, amount, notice) => {
  // The spy stays in place between the cases, so the calls of earlier ones must be cleared.
  const toast = jest.spyOn(Tools, 'toast').mockClear().mockReturnValue(undefined);
  const choose = jest.fn();
  render(<AmountSheet heading="打赏" presets={[8]} least={8} onChoose={choose} />);
  // Reports a scroll by one screen width, which is where the second page begins.
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { x: Screen.width } } });
  await act(async () => jest.runAllTimers());
  fireEvent.changeText(screen.getByLabelText('金额'), typed);
  // The field ignores input that can't be part of an amount.
  fireEvent.changeText(screen.getByLabelText('金额'), `${typed}x`);
  fireEvent.press(screen.getByText('确定'));
  expect(choose.mock.calls).toEqual(amount === undefined ? [] : [[amount]]);
  expect(toast.mock.calls.map(([text]) => text)).toEqual(notice === undefined ? [] : [notice]);
});
