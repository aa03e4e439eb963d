/*
 * Checks when app state changes are announced, using fake timers. The event listeners and the
 * `resume` stub write to one shared list, so a test can compare the order of events and calls. The
 * listeners stay registered for the whole file, and the list is emptied before each test.
 */
import { announceAppStates } from './appStates';

const heard: unknown[] = [];
EventEmitter.addListener('on-app-state', (state) => heard.push(state));
EventEmitter.addListener('startup-user-login', () => heard.push('login'));

beforeEach(() => {
  jest.useFakeTimers();
  heard.length = 0;
  globalThis.User = { isLogin: true } as typeof User;
  globalThis.IMClient = { resume: () => heard.push('resume') } as unknown as typeof IMClient;
});
afterEach(() => jest.useRealTimers());

it('announces the background immediately, and the return to the foreground a second later', () => {
  const report = announceAppStates('active');
  report('inactive');
  report('background');
  expect(heard).toEqual(['background']);
  report('active');
  jest.advanceTimersByTime(999);
  expect(heard).toHaveLength(1);
  jest.advanceTimersByTime(1);
  expect(heard).toEqual(['background', 'login', 'resume', 'active']);
});

it('announces the return even if the user has already left the app again', () => {
  const report = announceAppStates('background');
  report('active');
  // Leaving again doesn't cancel the pending timer. This `background` is emitted immediately, so
  // it comes before the delayed return.
  report('background');
  jest.runAllTimers();
  expect(heard).toEqual(['background', 'login', 'resume', 'active']);
});
