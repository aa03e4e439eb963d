import { act, render } from '@testing-library/react-native';

import { Video } from './Video';

/** A player as `expo-video` provides it. The tests set its state and report it. */
class mockPlayer {
  status = 'readyToPlay';
  playing = true;
  currentTime = 0;
  bufferOptions = { preferredForwardBufferDuration: 0 };
  listeners = new Map<string, (event: object) => void>();
  play = jest.fn();
  pause = jest.fn();
  replaceAsync = jest.fn(async () => undefined);

  addListener(event: string, listener: () => void) {
    this.listeners.set(event, listener);
    return { remove: () => this.listeners.delete(event) };
  }

  report(event: string, state: object = {}) {
    act(() => this.listeners.get(event)!(state));
  }

  become(status: string) {
    this.status = status;
    this.report('statusChange', { status });
  }

  set(playing: boolean) {
    this.playing = playing;
    this.report('playingChange', { isPlaying: playing });
  }
}

let mockCurrent: mockPlayer;
let mockNetwork: (isConnected: boolean) => void;
let mockAppState: string;
let mockTellState: (state: string) => void;
jest.mock('expo-video', () => ({ useVideoPlayer: () => mockCurrent, VideoView: () => null }));
jest.mock('./network', () => ({
  network: {
    onChange(listener: typeof mockNetwork) {
      mockNetwork = listener;
      return () => undefined;
    },
  },
}));
jest.mock('./appState', () => ({
  appState: {
    current: () => mockAppState,
    onChange(listener: typeof mockTellState) {
      mockTellState = listener;
      return () => undefined;
    },
  },
}));

const onRefused = jest.fn();
beforeEach(() => {
  jest.useFakeTimers();
  onRefused.mockReset();
  mockCurrent = new mockPlayer();
  mockAppState = 'active';
});
afterEach(() => jest.useRealTimers());

/** Lets time pass, a second at a time, because React renders only at the end of each `act`. */
async function pass(seconds: number) {
  for (let second = 0; second < seconds; second++) await act(() => jest.advanceTimersByTimeAsync(1000));
}

test('stops loading a video that always fails, until the user or the network asks for it again', async () => {
  const player = mockCurrent;
  const show = (isPaused: boolean) => <Video uri="https://a.test/gone.mp4" fit="cover" {...{ isPaused, onRefused }} />;
  const view = render(show(false));
  player.report('timeUpdate', { currentTime: 7 });
  player.replaceAsync.mockImplementation(async () => {
    setTimeout(() => {
      player.become('loading');
      // Android reports the beginning of the video while it loads.
      player.report('timeUpdate', { currentTime: 0 });
      player.become('error');
    }, 10);
  });
  player.become('error');
  await pass(60);
  expect(onRefused).not.toHaveBeenCalled();
  await pass(300);
  const tries = player.replaceAsync.mock.calls.length;
  expect(tries).toBeLessThan(10);
  expect(player.currentTime).toBe(7);
  expect(onRefused).toHaveBeenCalledTimes(1);

  view.rerender(show(true));
  view.rerender(show(false));
  await pass(300);
  expect(player.replaceAsync).toHaveBeenCalledTimes(tries + 1);
  expect(onRefused).toHaveBeenCalledTimes(2);

  act(() => mockNetwork(true));
  await pass(1);
  view.unmount();
  const last = player.replaceAsync.mock.calls.length;
  expect(last).toBeGreaterThan(tries + 1);
  await pass(300);
  expect(player.replaceAsync).toHaveBeenCalledTimes(last);
});

test('neither loads nor plays a video while the app is in the background', async () => {
  render(<Video uri="https://a.test/a.mp4" fit="cover" />);
  mockCurrent.play.mockReset();
  mockAppState = 'background';
  act(() => mockTellState('background'));
  expect(mockCurrent.pause).toHaveBeenCalled();
  act(() => mockNetwork(true));
  mockCurrent.become('error');
  await pass(5);
  act(() => mockNetwork(true));
  expect(mockCurrent.play).not.toHaveBeenCalled();
  expect(mockCurrent.replaceAsync).not.toHaveBeenCalled();
});

test.each<[string, boolean, (player: mockPlayer) => void]>([
  ['an alarm', true, () => undefined],
  ['buffering', false, (player) => player.become('loading')],
  ['a failure', false, (player) => player.become('error')],
  ['the end', false, (player) => player.report('playToEnd')],
  ['the next round of a looping video', false, (player) => player.set(true)],
  ['the app in the background', false, () => (mockAppState = 'background')],
])('after %s, tells that the system has paused the video: %s', async (_cause, isTold, change) => {
  render(<Video uri="https://a.test/a.mp4" fit="cover" onRefused={onRefused} />);
  mockCurrent.set(false);
  change(mockCurrent);
  await pass(5);
  expect(onRefused).toHaveBeenCalledTimes(Number(isTold));
});

test('never pauses a video that the user has just resumed, while it still seeks', async () => {
  const show = (isPaused: boolean) => <Video uri="https://a.test/a.mp4" fit="cover" {...{ isPaused, onRefused }} />;
  const view = render(show(false));
  view.rerender(show(true));
  mockCurrent.set(false);
  await act(() => jest.advanceTimersByTimeAsync(900));
  view.rerender(show(false));
  await act(() => jest.advanceTimersByTimeAsync(200));
  expect(onRefused).not.toHaveBeenCalled();
});

test('pauses a video that the phone resumes after a declined call, but not one that the user resumes', async () => {
  const show = (isPaused: boolean) => <Video uri="https://a.test/a.mp4" fit="cover" isPaused={isPaused} />;
  const view = render(show(true));
  mockCurrent.pause.mockReset();
  mockCurrent.set(true);
  expect(mockCurrent.pause).toHaveBeenCalledTimes(1);
  view.rerender(show(false));
  mockCurrent.set(true);
  expect(mockCurrent.pause).toHaveBeenCalledTimes(1);
});

test('loads far ahead only while the user watches a video', async () => {
  const show = (isShown: boolean) => <Video uri="https://a.test/a.mp4" fit="cover" {...{ isShown }} />;
  const ahead = () => mockCurrent.bufferOptions.preferredForwardBufferDuration;
  const view = render(show(false));
  await pass(10);
  const beginning = ahead();
  expect(beginning).toBeLessThan(5);
  view.rerender(show(true));
  expect(ahead()).toBe(beginning);
  await pass(5);
  expect(ahead()).toBeGreaterThanOrEqual(15);
  view.rerender(show(false));
  expect(ahead()).toBe(beginning);
});
