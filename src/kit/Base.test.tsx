import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { backKey } from '@/platform/backKey';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Siblings } from '@/services/Siblings';

import { Base } from './Base';
import { Loading } from './Loading';

jest.mock('@/platform/backKey', () => ({ backKey: { addListener: jest.fn() } }));
jest.mock('./SceneNavigationBar', () => ({ SceneNavigationBar: () => null }));

let page: Page;

class Page extends Base<{ name?: string }, { rows: number }> {
  override onFocus = jest.fn();
  override onBlur = jest.fn();
  constructor(props: Page['props']) {
    super(props, { rows: 0, isLoading: true });
    page = this;
  }
  override getView() {
    return <Text>{this.state.rows} 行</Text>;
  }
}

/** A mocked route that gains and loses the focus when the test calls `change`. */
function route() {
  const listeners: Record<string, () => void> = {};
  const state = { focused: true, left: 0 };
  const navigation = {
    isFocused: () => state.focused,
    addListener(event: string, listener: () => void) {
      listeners[event] = listener;
      return () => void state.left++;
    },
  } as unknown as NavigationHandle;
  const change = (event: 'focus' | 'blur') => {
    state.focused = event === 'focus';
    act(() => listeners[event]());
  };
  return { navigation, change, state };
}

const bars = () => screen.UNSAFE_queryAllByType(Loading);
/** Simulates the back key: the system calls the listener that was added last. */
let backListeners: (() => boolean)[];
const pressBack = () => backListeners.at(-1)?.() ?? false;

beforeEach(() => {
  jest.useFakeTimers();
  backListeners = [];
  jest.mocked(backKey.addListener).mockImplementation((listener) => {
    backListeners = [...backListeners, listener];
    return () => void (backListeners = backListeners.filter((each) => each !== listener));
  });
  NavigationStack.justMoved.clear();
});
afterEach(() => jest.useRealTimers());

describe('loading', () => {
  it('shows new data immediately, while the progress bar finishes', () => {
    const { navigation } = route();
    render(<Page navigation={navigation} isScene />);
    expect(bars()).toHaveLength(1);
    act(() => page.setState({ isLoading: false, rows: 3 }));
    expect(screen.getByText('3 行')).toBeTruthy();
    expect(bars()).toHaveLength(1);
    act(() => jest.advanceTimersByTime(500));
    expect(bars()).toHaveLength(0);
  });

  it('keeps a progress bar when a load begins while the previous one ends', () => {
    render(<Page navigation={route().navigation} isScene />);
    act(() => page.loading(false));
    act(() => jest.advanceTimersByTime(300));
    act(() => page.loading(true));
    act(() => jest.advanceTimersByTime(1000));
    expect(bars()).toHaveLength(1);
    expect(page.state.isLoading).toBe(true);
  });

  it('finishes its progress bar once, even if loading is ended several times', () => {
    render(<Page navigation={route().navigation} isScene />);
    const [bar] = bars();
    act(() => page.resetLoading());
    act(() => page.setState({ isLoading: false, rows: 3 }));
    expect(bars()[0].instance === bar.instance).toBe(true);
    act(() => jest.advanceTimersByTime(500));
    expect(bars()).toHaveLength(0);
  });

  it('shows no progress bar while a list shows its own refresh indicator', () => {
    render(<Page navigation={route().navigation} isScene />);
    act(() => page.setState({ isRefreshing: true }));
    expect(bars()).toHaveLength(0);
  });
});

describe('focus', () => {
  it('is reported once to a screen that was mounted too late for the focus event', () => {
    const { navigation, change } = route();
    render(<Page navigation={navigation} isScene />);
    act(() => jest.advanceTimersByTime(0));
    change('focus');
    expect(page.onFocus).toHaveBeenCalledTimes(1);
    change('blur');
    change('focus');
    expect([page.onFocus, page.onBlur].map((each) => each.mock.calls.length)).toEqual([2, 1]);
  });

  it('gives the back key to the visible screen', () => {
    const { navigation, change } = route();
    render(<Page navigation={navigation} isScene />);
    act(() => jest.advanceTimersByTime(0));
    page.onBack = () => {};
    expect(pressBack()).toBe(false);
    page.onBack = () => true;
    expect(pressBack()).toBe(true);
    // The open overlay handles the back key before the screen does.
    Siblings.show(null);
    expect(pressBack()).toBe(false);
    Siblings.destroy();
    change('blur');
    expect(pressBack()).toBe(false);
  });
});

it('ignores timers, state changes and the back key after it has unmounted', () => {
  const { navigation, state } = route();
  const late = jest.fn();
  const { unmount } = render(<Page navigation={navigation} isScene />);
  page.setTimeout(late, 100);
  unmount();
  page.setState({ rows: 1 }, late);
  jest.advanceTimersByTime(1000);
  expect(late).not.toHaveBeenCalled();
  expect(page.handleAndroidBackPressed()).toBe(false);
  expect(state.left).toBe(2);
});

it('is a widget without a navigation bar if it has no route', () => {
  render(<Page />);
  expect(page.navBarHidden).toBe(true);
  expect(bars()[0].props.mode).toBeUndefined();
});
