import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { FlatList, Image } from 'react-native';

import { Text } from '@/kit/Text';
import { Screen } from '@/theme/Screen';

import { RefreshableView, type RefreshableViewHandle } from './RefreshableView';
import { usePagedList } from './usePagedList';

jest.useFakeTimers();

const onRefresh = jest.fn();
const onInfinite = jest.fn();
beforeEach(() => jest.clearAllMocks());

type Settings = Partial<Parameters<typeof RefreshableView>[0]>;

const listOf = (settings: Settings) => (
  <RefreshableView data={[{ id: 1 }]} renderItem={({ item }) => <Text>{item.id}</Text>} {...settings} />
);

const wait = (time: number) => act(() => jest.advanceTimersByTime(time));

function scrollTo(y: number, at = 0) {
  const nativeEvent = {
    contentOffset: { x: 0, y },
    contentSize: { width: 390, height: 2000 },
    layoutMeasurement: { width: 390, height: 600 },
  };
  fireEvent.scroll(screen.UNSAFE_getAllByType(FlatList)[at], { nativeEvent });
}

function pull(y: number, at = 0) {
  scrollTo(y, at);
  fireEvent(screen.UNSAFE_getAllByType(FlatList)[at], 'scrollEndDrag', {});
}

describe('pull to refresh', () => {
  it('refreshes once when pulled more than 80 points, and again after the first refresh has ended', () => {
    render(listOf({ onRefresh }));
    pull(-80);
    expect(onRefresh).not.toHaveBeenCalled();
    pull(-81);
    pull(-120);
    expect(onRefresh).toHaveBeenCalledTimes(1);

    screen.rerender(listOf({ onRefresh, isRefreshing: true }));
    screen.rerender(listOf({ onRefresh }));
    wait(500);
    pull(-81);
    expect(onRefresh).toHaveBeenCalledTimes(2);
  });

  it('ends for all lists when one refresh ends, and by itself after ten seconds', () => {
    const two = (isRefreshing: boolean) => (
      <>
        {listOf({ onRefresh, isRefreshing })}
        {listOf({ onRefresh })}
      </>
    );
    render(two(false));
    pull(-90, 1);
    screen.rerender(two(true));
    screen.rerender(two(false));
    wait(500);
    pull(-90, 1);
    expect(onRefresh).toHaveBeenCalledTimes(2);

    wait(9900);
    pull(-90, 1);
    expect(onRefresh).toHaveBeenCalledTimes(2);
    wait(600);
    pull(-90, 1);
    expect(onRefresh).toHaveBeenCalledTimes(3);
  });
});

it('shows an absolutely positioned refresh indicator only when the list is pulled', () => {
  render(listOf({ onRefresh, refreshingPosition: 'absolute' }));
  const ring = screen.UNSAFE_getAllByType(Image)[0].children[0];
  expect(ring).not.toBeVisible();
  pull(-90);
  wait(500);
  expect(ring).toBeVisible();
});

describe('infinite scrolling', () => {
  const settings = { onInfinite, allowInfinite: true };

  it('requests the next page at most every two seconds, without further scrolling', () => {
    render(listOf(settings));
    wait(2000);
    scrollTo(1100);
    expect(onInfinite).not.toHaveBeenCalled();
    scrollTo(1200);
    scrollTo(1300);
    expect(onInfinite).toHaveBeenCalledTimes(1);
    wait(2000);
    expect(onInfinite).toHaveBeenCalledTimes(2);
  });

  it('requests the next page when all rows have been removed', () => {
    render(listOf(settings));
    scrollTo(0);
    screen.rerender(listOf({ ...settings, data: [] }));
    fireEvent(screen.UNSAFE_getByType(FlatList), 'contentSizeChange', 390, 30);
    wait(2000);
    expect(onInfinite).toHaveBeenCalledTimes(1);
  });

  it('doesn’t request a failed page again when the screen re-renders', () => {
    render(listOf(settings));
    wait(2000);
    scrollTo(1400);
    screen.rerender(listOf({ ...settings, isInfiniting: true }));
    wait(2000);
    for (let drawings = 0; drawings < 2; drawings++) screen.rerender(listOf(settings));
    wait(2000);
    expect(onInfinite).toHaveBeenCalledTimes(1);
  });

  it.each([{ isInfiniting: true }, { allowInfinite: false }])('requests nothing with %j', (change) => {
    render(listOf({ ...settings, ...change }));
    wait(2000);
    scrollTo(1400);
    wait(2000);
    expect(onInfinite).not.toHaveBeenCalled();
  });
});

it('shows at its end that a page failed to load, and retries after a tap', async () => {
  const fetchPage = jest.fn(async (page: number) => [{ id: page }]);
  function Numbers() {
    const { props } = usePagedList(fetchPage);
    return (
      <RefreshableView
        {...props}
        renderItem={({ item }) => <Text onPress={props.onInfinite}>{`row ${item.id}`}</Text>}
      />
    );
  }
  render(<Numbers />);
  await act(async () => {});
  fetchPage.mockRejectedValueOnce(new Error('Network Error'));
  await act(async () => fireEvent.press(screen.getByText('row 1')));
  await act(async () => fireEvent.press(screen.getByText('加载失败，点击重试')));
  expect(screen.getByText('row 2')).toBeOnTheScreen();
  expect(screen.queryByText('加载失败，点击重试')).toBeNull();
});

it('scrolls back to its last row on Android when rows were removed while another screen covered it', () => {
  jest.replaceProperty(Screen, 'isAndroid', true);
  const scroll = jest.spyOn(FlatList.prototype, 'scrollToOffset').mockImplementation();
  render(listOf({}));
  scrollTo(1400);
  const become = (height: number) => fireEvent(screen.UNSAFE_getByType(FlatList), 'contentSizeChange', 390, height);
  become(2000);
  expect(scroll).not.toHaveBeenCalled();
  become(900);
  expect(scroll).toHaveBeenCalledWith({ offset: 300, animated: false });
});

it('keeps the scroll position of users who have scrolled up in a chat, and shows others the newest row', () => {
  const toFoot = jest.spyOn(FlatList.prototype, 'scrollToOffset').mockImplementation();
  const chat = createRef<RefreshableViewHandle>();
  render(listOf({ inverted: true, ref: chat }));
  const list = screen.UNSAFE_getByType(FlatList);
  const grow = () => fireEvent(list, 'contentSizeChange', 390, 2000);
  function flickTo(y: number) {
    fireEvent(list, 'scrollBeginDrag');
    scrollTo(10);
    fireEvent(list, 'scrollEndDrag', { nativeEvent: { velocity: { y: 1 } } });
    scrollTo(y);
    fireEvent(list, 'momentumScrollEnd');
  }
  expect(list.props.maintainVisibleContentPosition).toEqual({ minIndexForVisible: 0 });
  flickTo(300);
  grow();
  expect(toFoot).not.toHaveBeenCalled();

  flickTo(0);
  grow();
  // The list has kept the visible rows in place, and the next row arrives before the list has scrolled back to the
  // bottom.
  scrollTo(60);
  grow();
  expect(toFoot).toHaveBeenCalledTimes(2);

  // After the user has sent a message, the list must scroll to it, even if the row arrives while the list is still
  // scrolling.
  flickTo(300);
  chat.current!.scrollTo({ y: 0 });
  scrollTo(200);
  grow();
  expect(toFoot).toHaveBeenLastCalledWith({ offset: 0, animated: false });
});
