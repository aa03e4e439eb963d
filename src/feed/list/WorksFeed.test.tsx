import { act, render, screen } from '@testing-library/react-native';

import { User } from '@/models/User';
import { Works } from '@/models/Works';

import { WorksFeed } from './WorksFeed';

const search = jest.spyOn(Works, 'search').mockResolvedValue({ works: [], promotion: undefined });

test('only the feed that is visible by now returns to the top and loads again', async () => {
  globalThis.User = new User();
  render(<WorksFeed name="最新" isFocused={false} />);
  for (const isFocused of [false, true, false]) {
    screen.rerender(<WorksFeed name="最新" isFocused={isFocused} />);
    await act(async () => {});
    search.mockClear();
    await act(async () => void EventEmitter.emit('discover-go-top'));
    expect(search).toHaveBeenCalledTimes(isFocused ? 1 : 0);
  }
});
