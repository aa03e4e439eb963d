import { fireEvent, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';

import { Screen } from '@/theme/Screen';

import { renderScreen } from '../../test/renderScreen';
import { VerticalPages } from './VerticalPages';

test('stays on its page when a browser covers the screen, or shortens the scroll position of a growing window', () => {
  const onPageChange = jest.fn();
  renderScreen(
    <VerticalPages ids={[1, 2, 3]} canSwipe onPageChange={onPageChange} draw={(id) => <Text>{id}</Text>} />,
    {},
  );
  const scroll = (y: number, height: number) =>
    fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
      nativeEvent: { contentOffset: { y }, layoutMeasurement: { height } },
    });
  const height = Screen.getHeight();
  scroll(2 * height, height);
  scroll(0, 0);
  const low = height / 2;
  fireEvent(screen.UNSAFE_getByType(ScrollView), 'layout', { nativeEvent: { layout: { height: low } } });
  scroll(3 * low - height, height);
  expect(onPageChange.mock.calls).toEqual([[2]]);
});
