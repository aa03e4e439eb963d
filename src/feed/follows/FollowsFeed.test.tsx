/*
 * Tests how the follows feed reacts to scrolling, with a single mocked work and stubs for the
 * cards and the row of people. The scroll events are made by hand and passed to the list's own
 * handler.
 */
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

/** Opens the feed with one work. The returned function scrolls it. */
async function openFeed() {
  globalThis.User = new User({ user_id: 7 });
  const user = { user_id: 7, username: '', avatar: '', token: 'of 7' };
  AppStore.dispatch(StoreActions.userActions.setUser({ user }));
  const works = [{ id: 1, create_at: 1 }] as WorksRecord[];
  jest.spyOn(Works, 'getWorksList').mockResolvedValue({ works } as never);
  render(<FollowsFeed isFocused />);
  // Lets the mocked response arrive. Before that the feed shows a loading indicator, and there is
  // no list to scroll.
  await act(async () => {});

  return (y: number) => {
    const place = {
      contentOffset: { x: 0, y },
      contentSize: { width: 1, height: 9000 },
      layoutMeasurement: { height: 1 },
    };
    // Looks the list up on each call, so the handler belongs to the latest render and knows the
    // current `isFocused`.
    return act(async () => screen.UNSAFE_getByType(RefreshableView).props.onScroll!({ nativeEvent: place } as never));
  };
}

test('the response to a follow doesn’t move the list while the user scrolls through it', async () => {
  const scroll = await openFeed();
  await scroll(2000);
  // Forgets the request that filled the list, so that only later ones count.
  const ask = jest.mocked(Works.getWorksList).mockClear();
  await act(async () => void EventEmitter.emit('user-follow'));
  await scroll(1000);
  expect(ask).not.toHaveBeenCalled();
  await scroll(0);
  expect(ask).toHaveBeenCalledTimes(1);
  // A second return to the top must not load again, because the first one has used up the mark.
  await scroll(2000);
  await scroll(0);
  expect(ask).toHaveBeenCalledTimes(1);
});

test('a list that glides on after the user has left it doesn’t start its videos again', async () => {
  const scroll = await openFeed();
  const emit = jest.spyOn(EventEmitter, 'emit');
  await scroll(300);
  screen.rerender(<FollowsFeed isFocused={false} />);
  await scroll(400);
  // The 300 comes from the focused list and 'stop-video' from losing the focus. The 400 must be
  // missing.
  const sent = emit.mock.calls.filter(([name]) => name.startsWith('works-list-scroll-follows-'));
  expect(sent.map(([, offset]) => offset)).toEqual([300, 'stop-video']);
});
