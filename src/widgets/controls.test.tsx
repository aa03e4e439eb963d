/*
 * Drives the shared widgets under a fake clock with presses, scrolls, load errors and app state
 * changes, then checks what is on screen or which callbacks ran. Platform calls and navigation are
 * spied on where a test needs their result or arguments. Overlays are kept in Siblings, outside
 * the rendered components, so they are cleared after each test together with the spies.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image, StyleSheet } from 'react-native';

import { ModalHost } from '@/kit/ModalHost';
import { appState } from '@/platform/appState';
import { network } from '@/platform/network';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { ActionSheet, type ActionSheetHandle } from './ActionSheet';
import { Wheel } from './dateSelect/Wheel';
import { MyImage } from './MyImage';
import { PostDate } from './PostDate';
import { UserAvatar } from './UserAvatar';

// Noon on 5 April 2026, as months count from 0. A post from two hours ago therefore still falls on
// the same day.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 3, 5, 12) }));
afterEach(() => {
  // An overlay left open would be counted by the next test. act lets React finish any update that
  // the removal causes.
  act(() => Siblings.destroy());
  jest.restoreAllMocks();
});

describe('ActionSheet', () => {
  let sheet: ActionSheetHandle;
  // Reads `sheet` at the time of the call, so it uses the newest handle. act applies the state
  // changes before the next expectation.
  const toggle: ActionSheetHandle['toggleActionSheet'] = (...args) => act(() => sheet.toggleActionSheet(...args));
  beforeEach(() => {
    // React passes null to the ref callback when it detaches the component; `?? sheet` keeps the
    // last handle in that case.
    render(
      <>
        <ActionSheet ref={(handle) => void (sheet = handle ?? sheet)} />
        <ModalHost />
      </>,
    );
  });

  it('runs the selected option and keeps the overlay that the option opens', () => {
    // The option opens an overlay of its own while the sheet is closing.
    const read = jest.fn(() => Siblings.show(null));
    const ignored = jest.fn();
    // Covers incomplete input: an option without a subject, an option with both onPress and
    // onPressed, of which only onPress may run, and a description without a subject, which must
    // stay hidden.
    toggle('show', [{ onPress: ignored }, { subject: '全部已读', onPress: read, onPressed: ignored }], {
      description: '无题',
    });
    expect(screen.queryByText('无题')).toBeNull();
    fireEvent.press(screen.getByText('全部已读'));
    expect([read.mock.calls.length, ignored.mock.calls.length]).toEqual([1, 0]);
    expect(screen.queryByText('全部已读')).toBeNull();
    // The one that remains is the overlay from `read`. If the sheet cleared all overlays after
    // running the option, the list would be empty.
    expect(Siblings.siblings).toHaveLength(1);
  });

  it('keeps its options when it opens again, and closes for any value other than "show"', () => {
    toggle('show', [{ subject: '清空消息' }], { subject: '消息' });
    toggle('');
    expect(screen.queryByText('清空消息')).toBeNull();
    // No options are passed here, so the entry can only come from the first call.
    toggle('show');
    expect(screen.getByText('清空消息')).toBeTruthy();
    act(() => jest.advanceTimersByTime(500));
    // A press event climbs from the text to the nearest ancestor that handles it. A tap on the
    // heading is expected to close the sheet.
    fireEvent.press(screen.getByText('消息'));
    expect(Siblings.hasSiblings()).toBe(false);
  });
});

it('selects the entry at which a wheel stops, but not if the wheel is hidden while it moves', () => {
  const onChoose = jest.fn();
  render(<Wheel label="日" entries={['1日', '2日', '3日', '4日']} chosen={2} onChoose={onChoose} />);
  const turn = (y: number, height: number) =>
    fireEvent.scroll(screen.getByLabelText('日'), {
      nativeEvent: { contentOffset: { x: 0, y }, layoutMeasurement: { width: 90, height } },
    });
  // Rows are 40 high, so this position is entry 1. The choice waits for a timer.
  turn(40, 200);
  // A height of 0 means that the wheel is hidden. The event must cancel the waiting choice of
  // entry 1 and must not select entry 0 either.
  turn(0, 0);
  jest.runAllTimers();
  expect(onChoose).not.toHaveBeenCalled();
  // The same movement without hiding reports entry 1 exactly once.
  turn(40, 200);
  jest.runAllTimers();
  expect(onChoose.mock.calls).toEqual([[1]]);
});

it('centres the last of many entries on screens with a fractional pixel ratio', () => {
  // A row of 40 points is 112.5 pixels here. Truncated to 112, 126 intervals end at 14112 pixels
  // or 5017.6 points, which is row 125.44 and rounds to the wrong entry, 125. The separate offset
  // of 5040 points is exactly 14175 pixels and gives 126.
  const density = 2.8125;
  const onChoose = jest.fn();
  const years = Array.from({ length: 127 }, (_, year) => `${1900 + year}年`);
  render(<Wheel label="年" entries={years} chosen={0} onChoose={onChoose} />);
  const wheel = screen.getByLabelText('年');
  // Reads whichever snapping property the wheel sets, so the test holds for both techniques.
  const { snapToOffsets, snapToInterval } = wheel.props;
  // Android truncates positions and intervals to whole pixels.
  const pixels = snapToOffsets ? Math.trunc(snapToOffsets[126] * density) : 126 * Math.trunc(snapToInterval * density);
  fireEvent.scroll(wheel, {
    nativeEvent: { contentOffset: { x: 0, y: pixels / density }, layoutMeasurement: { width: 90, height: 200 } },
  });
  jest.runAllTimers();
  expect(onChoose).toHaveBeenCalledWith(126);
});

describe('PostDate', () => {
  it('updates the time since a recent post', () => {
    // `date` is in seconds, whereas Date.now() returns milliseconds; 600 seconds are 10 minutes.
    render(<PostDate prefix="发布于" date={Date.now() / 1000 - 600} />);
    expect(screen.getByText('发布于10分钟以前')).toBeTruthy();
    // Advancing the timers also moves the fake clock, so the post is now 660 seconds old.
    act(() => jest.advanceTimersByTime(60000));
    expect(screen.getByText('发布于11分钟以前')).toBeTruthy();
  });

  it('is up to date when the user returns to an app that has slept overnight', () => {
    // The spy still calls the real method; it only records the listener, which the test calls by
    // hand below.
    const onChange = jest.spyOn(appState, 'onChange');
    render(<PostDate date={Date.now() / 1000 - 7200} />);
    expect(screen.getByText('2小时以前')).toBeTruthy();
    // Phones run no timers meanwhile.
    jest.setSystemTime(new Date(2026, 3, 6, 8));
    // The post is from 10:00 and it is now 8:00 the next day. Only 22 hours have passed, but the
    // text goes by the calendar day.
    act(() => onChange.mock.calls[0][0]('active'));
    expect(screen.getByText('昨天')).toBeTruthy();
  });
});

describe('MyImage', () => {
  const fail = () => fireEvent(screen.UNSAFE_getByType(Image), 'error', {});
  // The empty async act lets the promise from isConnected settle and the resulting update render
  // before the test goes on.
  const press = async () => {
    fireEvent.press(screen.getByText(/图片加载错误/));
    await act(async () => {});
  };

  it('retries after a tap if there is a network, and finally says that the picture may be deleted', async () => {
    const isConnected = jest.spyOn(network, 'isConnected').mockResolvedValue(false);
    render(<MyImage source={{ uri: 'http://pictures/1.jpg' }} showReloadOnError />);
    fail();
    await press();
    expect(screen.getByText('图片加载错误\n请检查网络连接')).toBeTruthy();

    isConnected.mockResolvedValue(true);
    // Each tap with a network removes the error until the picture fails again. The third failed
    // reload brings the final message.
    for (let reload = 0; reload < 3; reload++) {
      await press();
      expect(screen.queryByText(/图片加载错误/)).toBeNull();
      fail();
    }
    expect(screen.getByText('图片加载错误\n该图片可能已被删除')).toBeTruthy();
  });

  it('shows an error and no loading indicator without an address', async () => {
    jest.spyOn(network, 'isConnected').mockResolvedValue(true);
    render(<MyImage source={{}} showReloadOnError />);
    // No error event is sent first: press() finds the error text only if it is there from the
    // first render. The tap must not replace it with a loading state.
    await press();
    expect(screen.getByText('图片加载错误')).toBeTruthy();
  });
});

describe('UserAvatar', () => {
  // The badge is one and a half times vIconSize: 10 gives 15 and 7 gives 10.5. Without vIconSize
  // it depends on the width.
  it.each([
    [44, 10, 15],
    [40, undefined, 15],
    [30, undefined, 13.5],
    [20, 7, 10.5],
  ])('with a width of %d points and vIconSize %s has a badge of %d points', (width, vIconSize, size) => {
    render(<UserAvatar user={{ isV: true }} width={width} vIconSize={vIconSize} />);
    // The avatar is the first image, even for a user without a picture, and the badge is the
    // second.
    const [, badge] = screen.UNSAFE_getAllByType(Image);
    expect(StyleSheet.flatten(badge.props.style)).toMatchObject({ width: size, height: size });
  });

  // The last column has one value per image in drawing order, true where the address differs from
  // the original.
  it.each([
    ['a small copy in lists', 54, [true]],
    ["the picture itself on the user's page, on top of the copy", 66, [true, false]],
  ])('shows %s', (_, width, areCopies) => {
    render(<UserAvatar user={{ avatar: 'http://pictures/7.jpg' }} width={width} />);
    const addresses = screen.UNSAFE_getAllByType(Image).map(({ props }) => props.source.uri);
    expect(addresses.map((address) => address !== 'http://pictures/7.jpg')).toEqual(areCopies);
  });

  it("opens the user's page, or calls showUserIndex", () => {
    // Replacing the method on the prototype catches every Navigator instance, whichever one the
    // avatar uses.
    const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => {});
    const user = { user_id: 7, username: '李白', avatar: 'http://pictures/7.jpg' };
    render(<UserAvatar user={user} width={40} />);
    fireEvent.press(screen.getByLabelText('李白'));
    expect(push).toHaveBeenCalledWith('userIndex', { _user: user });

    const show = jest.fn();
    screen.rerender(<UserAvatar user={user} width={40} showUserIndex={show} />);
    fireEvent.press(screen.getByLabelText('李白'));
    // push still has its single call from the first press, so showUserIndex replaces the
    // navigation and doesn't add to it.
    expect([show.mock.calls.length, push.mock.calls.length]).toEqual([1, 1]);
  });
});
