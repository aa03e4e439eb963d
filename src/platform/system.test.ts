import type { Dimensions } from 'react-native';

const mockReload = jest.fn(async () => undefined);
jest.mock('expo', () => ({ reloadAppAsync: () => mockReload() }));

let dimensions: typeof Dimensions;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function change(width: number, height: number, screenWidth = width) {
  const size = { width, height, scale: 2, fontScale: 1 };
  dimensions.set({ window: size, screen: { ...size, width: screenWidth } });
}

/** Loads the module again, as if the app had started in a window of this size. */
function start(width: number, height: number, screenWidth = width) {
  jest.resetModules();
  dimensions = jest.requireActual('react-native').Dimensions;
  change(width, height, screenWidth);
  mockReload.mockClear();
  return jest.requireActual<typeof import('./system')>('./system');
}

it('keeps its width, centred in the window, when the phone is unfolded', () => {
  const { system, besideColumn } = start(384, 854);
  change(680, 840);
  expect([system.windowSize(), besideColumn()]).toEqual([{ width: 384, height: 840 }, 148]);
  change(384, 854);
  expect([system.windowSize().width, besideColumn()]).toEqual([384, 0]);
  expect(mockReload).not.toHaveBeenCalled();
});

it('restarts when the phone is folded and the app was wider before', async () => {
  const { system } = start(680, 840);
  expect(system.windowSize().width).toBe(430);
  change(384, 854);
  await jest.advanceTimersByTimeAsync(0);
  expect(mockReload).toHaveBeenCalledTimes(1);
});

/** Returns the store of the running app. Its next write finishes only when `end` is called. */
function openStore() {
  const store = jest.requireMock('@react-native-async-storage/async-storage');
  const { jsonStore } = jest.requireActual<typeof import('@/services/jsonStore')>('@/services/jsonStore');
  let end!: () => void;
  store.setItem.mockClear().mockImplementationOnce(() => new Promise<void>((resolve) => (end = resolve)));
  return { jsonStore, setItem: store.setItem as jest.Mock, end: () => end() };
}

it('finishes pending writes before a restart, and starts no further ones', async () => {
  start(680, 840);
  const { jsonStore, setItem, end } = openStore();
  const { appState } = jest.requireActual<typeof import('./appState')>('./appState');
  appState.onChange((state) => state === 'background' && jsonStore.update('drafts', () => ['mountain']));
  change(384, 854);
  await jest.advanceTimersByTimeAsync(100);
  expect(setItem).toHaveBeenCalledTimes(1);
  expect(mockReload).not.toHaveBeenCalled();
  end();
  await jest.advanceTimersByTimeAsync(100);
  expect(mockReload).toHaveBeenCalledTimes(1);
  void jsonStore.set('drafts', []);
  await jest.advanceTimersByTimeAsync(100);
  expect(setItem).toHaveBeenCalledTimes(1);
});

it('restarts even if the storage never responds', async () => {
  start(680, 840);
  void openStore().jsonStore.set('drafts', []);
  change(384, 854);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(mockReload).toHaveBeenCalledTimes(1);
});

it('restarts when it gets more space after starting beside another app', async () => {
  start(320, 1280, 800);
  change(350, 1280, 800);
  await jest.advanceTimersByTimeAsync(0);
  expect(mockReload).not.toHaveBeenCalled();
  change(800, 1280);
  await jest.advanceTimersByTimeAsync(0);
  expect(mockReload).toHaveBeenCalledTimes(1);
});

it('uses the whole width of a rotated phone for videos, but not that of a tablet', () => {
  const phone = start(390, 844).system;
  change(844, 390);
  expect(phone.windowSize().width).toBe(844);
  const tablet = start(800, 1280).system;
  change(1280, 800);
  expect(tablet.windowSize().width).toBe(430);
});
