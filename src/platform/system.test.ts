import type { Dimensions } from 'react-native';

const mockReload = jest.fn(async () => undefined);
jest.mock('expo', () => ({ reloadAppAsync: () => mockReload() }));

let dimensions: typeof Dimensions;

function change(width: number, height: number, screenWidth = width) {
  const size = { width, height, scale: 2, fontScale: 1 };
  dimensions.set({ window: size, screen: { ...size, width: screenWidth } });
}

/** The app as it starts in such a window. */
function start(width: number, height: number, screenWidth = width) {
  jest.resetModules();
  dimensions = jest.requireActual('react-native').Dimensions;
  change(width, height, screenWidth);
  mockReload.mockClear();
  return jest.requireActual<typeof import('./system')>('./system');
}

it('keeps the width of a phone that is unfolded, in the middle of the window', () => {
  const { system, besideColumn } = start(384, 854);
  change(680, 840);
  expect([system.windowSize(), besideColumn()]).toEqual([{ width: 384, height: 840 }, 148]);
  change(384, 854);
  expect([system.windowSize().width, besideColumn()]).toEqual([384, 0]);
  expect(mockReload).not.toHaveBeenCalled();
});

it('starts anew when a phone is folded in which it has been wider', () => {
  const { system } = start(680, 840);
  expect(system.windowSize().width).toBe(430);
  change(384, 854);
  expect(mockReload).toHaveBeenCalledTimes(1);
});

it('starts anew when it gets the room that it has lacked beside another app', () => {
  start(320, 1280, 800);
  change(350, 1280, 800);
  expect(mockReload).not.toHaveBeenCalled();
  change(800, 1280);
  expect(mockReload).toHaveBeenCalledTimes(1);
});

it('gives videos all of a phone that is turned, but not of a tablet', () => {
  const phone = start(390, 844).system;
  change(844, 390);
  expect(phone.windowSize().width).toBe(844);
  const tablet = start(800, 1280).system;
  change(1280, 800);
  expect(tablet.windowSize().width).toBe(430);
});
