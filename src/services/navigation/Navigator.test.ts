/*
 * Runs `Navigator` against handles that record their calls instead of moving screens, so a test
 * compares the list of moves with the one it expects. `screen` builds a handle and a navigator for
 * it, and a focused handle also becomes the shared one in `NavigationStack`. Fake time drives the
 * 300 ms guard, which all navigators share.
 */
import type { NavigationHandle } from './NavigationHandle';
import { NavigationStack } from './NavigationStack';
import { Navigator } from './Navigator';
import type { RouteName } from './routes';

function fakeHandle(focused = true, open: string[] = []) {
  const moves: unknown[][] = [];
  const record =
    (move: string) =>
    (...args: unknown[]) =>
      void moves.push([move, ...args]);
  const handle: NavigationHandle = {
    navigate: record('navigate'),
    push: record('push'),
    pop: record('pop'),
    popToTop: record('popToTop'),
    // Only reports whether one of the routes is open. It adds nothing to `moves` and leaves `open`
    // as it is.
    close: (routes) => open.some((route) => routes.includes(route as RouteName)),
    replace: record('replace'),
    setParams: record('setParams'),
    goBack: record('goBack'),
    jumpTo: record('jumpTo'),
    isFocused: () => focused,
    openScreens: () => open,
    addListener: () => () => {},
  };
  return { handle, moves };
}

function screen(focused = true, open?: string[]) {
  const { handle, moves } = fakeHandle(focused, open);
  const navigator = new Navigator();
  // Call order matters: the focused screen created last owns the shared handle.
  navigator.setNavigator(handle);
  return { navigator, moves, handle };
}

beforeEach(() => {
  jest.useFakeTimers();
  NavigationStack.navigator = null;
  // Fake timers still pending at the end of a test never fire, so a kind of move left in the set
  // would block the next test.
  NavigationStack.justMoved.clear();
  globalThis.User = { isLogin: true } as typeof User;
});
afterEach(() => jest.useRealTimers());

it('moves only once for a double tap, even if the second tap hits another screen', () => {
  const first = screen();
  const second = screen();
  first.navigator.push('about');
  jest.advanceTimersByTime(299);
  // Even `force` doesn't lift the guard. The push at 0 ms blocks this one at 299 ms, and the pop
  // at 299 ms blocks the one at 598 ms, until its timer fires at 599 ms.
  second.navigator.push('feedback', { force: true });
  first.navigator.pop();
  jest.advanceTimersByTime(299);
  second.navigator.pop(true);
  expect(second.moves).toEqual([]);
  jest.advanceTimersByTime(1);
  second.navigator.pop();
  expect(second.moves).toEqual([['pop']]);
});

it('can close a screen right after opening it', () => {
  const form = screen();
  form.navigator.push('about');
  form.navigator.pop();
  expect(form.moves).toEqual([['push', 'about', {}], ['pop']]);
});

it.each<[RouteName, object, unknown[]]>([
  ['userIndex', {}, [['navigate', 'preLogin', { from: 'userHome' }]]],
  ['qrList', {}, [['navigate', 'preLogin', undefined]]],
  ['IndexUserHome', { force: true }, [['navigate', 'IndexUserHome', { force: true }]]],
  ['IndexDiscover', {}, [['navigate', 'IndexTab', {}]]],
])('for signed-out users, handles a push of %s with %j', (route, params, moves) => {
  globalThis.User = { isLogin: false } as typeof User;
  const asking = screen();
  asking.navigator.push(route, params);
  expect(asking.moves).toEqual(moves);
});

it('does nothing after its screen was unmounted, unless it is forced', () => {
  const left = screen();
  left.navigator.setComponentUnmount();
  for (const move of [
    () => left.navigator.push('about'),
    () => left.navigator.pop(),
    () => left.navigator.popTop(),
    () => left.navigator.replace('about'),
    () => left.navigator.refresh({}),
  ]) {
    move();
    // Lets the guard expire, so that no move can be ignored merely because of an earlier one.
    jest.advanceTimersByTime(300);
  }
  expect(left.moves).toEqual([]);
  left.navigator.push('about', {}, true);
  jest.advanceTimersByTime(300);
  left.navigator.pop(true);
  expect(left.moves).toEqual([['push', 'about', {}], ['pop']]);
});

it('does nothing while its screen is covered, unless it is forced', () => {
  // With "about" below "report", `popTo('about')` would call `pop(1)` on a visible screen, so it
  // is the cover that stops it, not a count of zero.
  const covered = screen(false, ['about', 'report']);
  screen();
  const moves = () => {
    covered.navigator.push('about');
    covered.navigator.pop();
    covered.navigator.popTop();
    covered.navigator.popTo('about');
    covered.navigator.jumpTo('IndexTab');
  };
  moves();
  expect(covered.moves).toEqual([]);
  // The ignored moves don't count as the first tap of a double tap.
  covered.navigator.push('about', {}, true);
  covered.navigator.pop(true);
  expect(covered.moves).toEqual([['push', 'about', {}], ['pop']]);
});

it('belongs to the screen that was visible when it was created', () => {
  const first = screen();
  const early = new Navigator();
  // A handle that still reports focus counts as visible, and `early` would push. As its push is
  // ignored, it doesn't start the guard, and the next push goes through.
  first.handle.isFocused = () => false;
  const second = screen();
  early.push('about');
  new Navigator().push('report', { works: {} as never });
  expect([first.moves, second.moves.length]).toEqual([[], 1]);
});

it('returns to earlier screens by name', () => {
  const { navigator, moves } = screen(true, ['about', 'preLogin', 'login']);
  // "about" is the lowest of three screens, so `countFrom` returns 3 and two are closed. "report"
  // isn't open, which gives 0 - 1 = -1, and `popN` ignores that.
  navigator.popTo('about');
  navigator.popTo('report');
  expect(moves).toEqual([['pop', 2]]);
  expect(navigator.getPrevious()).toBe('preLogin');
});

it('shares the handle of the visible screen, never that of a covered one', () => {
  const front = screen();
  screen(false);
  expect(NavigationStack.navigator).toBe(front.handle);
});
