import { act, render, screen } from '@testing-library/react-native';

import type { WorksRecord } from '@/api/works';
import { User } from '@/models/User';
import { Works } from '@/models/Works';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { RefreshableView } from '@/widgets/RefreshableView';

import FollowsFeed from './FollowsFeed';

jest.mock('@/works/card/WorksCard', () => ({ WorksCard: () => null }));
jest.mock('./RecommendUserBar', () => ({ RecommendUserBar: () => null }));

test('the response to a follow doesn’t move the list while the user scrolls through it', async () => {
  globalThis.User = new User({ user_id: 7 });
  const user = { user_id: 7, username: '', avatar: '', token: 'of 7' };
  AppStore.dispatch(StoreActions.userActions.setUser({ user }));
  const works = [{ id: 1, create_at: 1 }] as WorksRecord[];
  const ask = jest.spyOn(Works, 'getWorksList').mockResolvedValue({ works } as never);
  render(<FollowsFeed isFocused />);
  await act(async () => {});

  const scroll = (y: number) => {
    const place = {
      contentOffset: { x: 0, y },
      contentSize: { width: 1, height: 9000 },
      layoutMeasurement: { height: 1 },
    };
    return act(async () => screen.UNSAFE_getByType(RefreshableView).props.onScroll!({ nativeEvent: place } as never));
  };
  await scroll(2000);
  ask.mockClear();
  await act(async () => void EventEmitter.emit('user-follow'));
  await scroll(1000);
  expect(ask).not.toHaveBeenCalled();
  await scroll(0);
  expect(ask).toHaveBeenCalledTimes(1);
  await scroll(2000);
  await scroll(0);
  expect(ask).toHaveBeenCalledTimes(1);
});
