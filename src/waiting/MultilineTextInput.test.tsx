import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { Screen } from '@/theme/Screen';

import { MultilineTextInput } from './MultilineTextInput';

it('on Android, inserts one line break at the cursor even if the keyboard reports the return key several times', () => {
  jest.useFakeTimers();
  jest.replaceProperty(Screen, 'isAndroid', true);
  const onSubmitEditing = jest.fn();
  render(<MultilineTextInput placeholder="正文" numberOfLines={2} onSubmitEditing={onSubmitEditing} />);
  const field = () => screen.getByPlaceholderText('正文');
  const pressReturn = (times: number) => {
    for (let press = 0; press < times; press++) fireEvent(field(), 'submitEditing', { nativeEvent: { press } });
    act(() => jest.advanceTimersByTime(250));
  };
  fireEvent.changeText(field(), '春秋');
  fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start: 1, end: 1 } } });
  pressReturn(3);
  expect(field().props).toMatchObject({ value: '春\n秋', selection: { start: 2, end: 2 } });
  pressReturn(1);
  expect(field().props.value).toBe('春\n秋');
  expect(onSubmitEditing).toHaveBeenCalledTimes(1);
});
