import { act, render, screen } from '@testing-library/react-native';
import { useState, useSyncExternalStore } from 'react';

import { Touchable } from '@/kit/Touchable';

import { FeedVideo } from './FeedVideo';

jest.mock('@/platform/Video', () => ({ Video: () => null }));
let mockIsInFront = true;
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => mockIsInFront }));

test('a video that was off-screen while the app was in the background plays when the user swipes to it', () => {
  const page = { isShown: false, change: () => {}, renderAgain: (_: number) => {} };
  const subscribe = (listener: () => void) => {
    page.change = listener;
    return () => undefined;
  };
  const ignore = () => undefined;
  function Page() {
    const isShown = useSyncExternalStore(subscribe, () => page.isShown);
    [, page.renderAgain] = useState(0);
    const video = { image: 'a.jpg', video: 'a.mp4', width: 9, height: 16 };
    return <FeedVideo {...{ isShown, video }} onDoublePress={ignore} onLongPress={ignore} onSlide={ignore} />;
  }
  render(<Page />);
  // The video is paused already. If a component has no other updates, React queues one that changes nothing without
  // rendering, and it must not undo the next change.
  for (const time of [1, 2]) act(() => page.renderAgain(time));
  act(() => void EventEmitter.emit('on-app-state', 'background'));

  page.isShown = true;
  act(() => page.change());
  expect(screen.queryByLabelText('暂停')).not.toBeNull();
  act(() => page.renderAgain(3));
  expect(screen.queryByLabelText('暂停')).not.toBeNull();
});

test('a video doesn’t start if the user has already opened another screen', () => {
  const video = { image: 'a.jpg', video: 'a.mp4', width: 9, height: 16 };
  const ignore = () => undefined;
  const show = (isShown: boolean) => (
    <FeedVideo {...{ isShown, video }} onDoublePress={ignore} onLongPress={ignore} onSlide={ignore} />
  );
  render(show(false));
  mockIsInFront = false;
  screen.rerender(show(true));
  expect(screen.queryByLabelText('播放')).not.toBeNull();
  mockIsInFront = true;
  screen.rerender(show(true));
  expect(screen.queryByLabelText('播放')).not.toBeNull();
});

test('a tap that is reported after the user has scrolled on doesn’t start the video again', () => {
  const video = { image: 'a.jpg', video: 'a.mp4', width: 9, height: 16 };
  const ignore = () => undefined;
  const show = (isShown: boolean) => (
    <FeedVideo {...{ isShown, video }} onDoublePress={ignore} onLongPress={ignore} onSlide={ignore} />
  );
  render(show(true));
  screen.rerender(show(false));
  act(() => screen.UNSAFE_getByType(Touchable).props.onPress());
  expect(screen.queryByLabelText('播放')).not.toBeNull();
});
