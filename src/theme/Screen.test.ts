/*
 * Measures made-up devices and checks the bar heights, the text scale and the values that change
 * after the layout. `phone` describes a device without a top inset, and the tests override single
 * properties of it.
 */
import type { System } from '@/platform/contracts';

import { measureScreen } from './Screen';

// Importing the module already measures the real `system` once. Without `isNotch` in this mock,
// that measurement assumes no Android notch.
jest.mock('@/platform/nativeTools', () => ({ nativeTools: { isDebug: 'false' } }));

const phone = (os: 'ios' | 'android', height: number, screenHeight = height): System => ({
  os,
  apiLevel: os === 'android' ? 30 : 0,
  pixelRatio: 2,
  windowSize: () => ({ width: 375, height }),
  screenSize: () => ({ width: 375, height: screenHeight }),
  onWindowSize: () => () => {},
  androidStatusBarHeight: os === 'android' ? 24 : 0,
  iPhoneTopInset: 0,
  isBrowser: false,
  restart: jest.fn(),
});

describe('screen metrics', () => {
  // With a height of 812, the status bar is 30, the title bar 30 + 44 + 12 = 86 and the tab bar 54
  // + 16 = 70. A reported Android notch only adds the status bar to the height: 780 + 24 = 804.
  it.each([
    ['ios', 667, false, 20, 64, 54, 667],
    ['ios', 812, false, 30, 86, 70, 812],
    ['ios', 852, false, 40, 96, 70, 852],
    ['ios', 956, false, 40, 96, 70, 956],
    ['android', 780, false, 24, 68, 54, 780],
    ['android', 780, true, 24, 68, 54, 804],
  ] as const)(
    'are correct on %s with a height of %d and a reported notch: %s',
    (os, height, notch, status, navBar, tabbar, full) => {
      expect(measureScreen(phone(os, height), notch)).toMatchObject({
        statusBarHeight: status,
        navBarHeight: navBar,
        tabbarHeight: tabbar,
        height: full,
      });
    },
  );

  // These heights aren't in the list, so the inset decides: 68 - 12 = 56 for the status bar, and
  // 56 + 44 + 12 = 112 with the title. An inset of 20 would give 8, but the status bar has at
  // least 20.
  it.each([
    ['an unknown iPhone', 1000, 68, 112],
    ['an iPhone with Display Zoom', 750, 48, 92],
    ['an iPhone without a notch', 568, 20, 64],
  ])('keeps titles clear of the camera on %s', (_, height, iPhoneTopInset, navBarHeight) => {
    const screen = measureScreen({ ...phone('ios', height), iPhoneTopInset }, false);
    expect(screen).toMatchObject({ navBarHeight, isNotch: iPhoneTopInset > 20 });
  });

  it('leaves only small margins in browsers, which have no system bars', () => {
    // 852 is a listed iPhone height, which must not count in a browser.
    const screen = measureScreen({ ...phone('ios', 852), isBrowser: true }, false);
    expect(screen).toMatchObject({ statusBarHeight: 8, navBarHeight: 52, tabbarHeight: 54, isNotch: false });
  });

  it('keeps text in a zoomed browser page as large as on a small phone', () => {
    const zoomed = { ...phone('ios', 422), windowSize: () => ({ width: 195, height: 422 }) };
    expect(measureScreen({ ...zoomed, isBrowser: true }, false).sizeScale).toBeCloseTo(320 / 375);
    expect(measureScreen(zoomed, false).sizeScale).toBeCloseTo(195 / 375);
  });

  it('has no larger text in wide browser windows than on the widest phone', () => {
    const wide = { ...phone('ios', 900), windowSize: () => ({ width: 599, height: 900 }), isBrowser: true };
    expect(measureScreen(wide, false).sizeScale).toBeCloseTo(440 / 375);
  });

  // `sizeScale` is computed once from the window, whereas `width` and the content heights are
  // getters that follow the assigned size: 700 - 64 = 636.
  it('uses the size of the root view after the layout, but keeps the text scale', () => {
    const screen = measureScreen(phone('ios', 667), false);
    screen.dimensions = { width: 414, height: 700 };
    screen.height = 700;
    expect(screen).toMatchObject({ width: 414, contentHeight: 636, bodyHeight: 636, sizeScale: 1 });
  });

  it('adds the status bar of an Android phone with a notch only until the root view has been laid out', () => {
    const screen = measureScreen(phone('android', 780), true);
    expect(screen.getHeight()).toBe(804);
    // The notch is added only while `dimensions` is the very object that was measured first, so
    // the root view must assign a new object rather than change the old one.
    screen.dimensions = { width: 375, height: 804 };
    expect(screen.getHeight()).toBe(804);
  });

  it("counts a difference of 20 points or more as Android's navigation bar", () => {
    // 828 - 780 = 48 counts as a bar, but 799 - 780 = 19 doesn't.
    expect(measureScreen(phone('android', 780, 828), false).bottomNavigationBarHeight).toBe(48);
    expect(measureScreen(phone('android', 780, 799), false).bottomNavigationBarHeight).toBe(0);
  });
});
