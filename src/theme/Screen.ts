/**
 * The screen metrics for all layouts, in points. They are measured when the app loads; the root component updates
 * `dimensions` and `height` after its layout.
 */
import type { System } from '@/platform/contracts';
import { nativeTools } from '@/platform/nativeTools';
import { system } from '@/platform/system';

/** The window heights of iPhones with a notch or a Dynamic Island. 693 is that of many iPhones with Display Zoom. */
const notchedIPhoneHeights = [693, 812, 896, 844, 926, 852, 932, 874, 912, 956];
const iPhone12Heights = [844, 926];
const islandIPhoneHeights = [852, 932, 874, 912, 956];
/** The height of the status bar on iPhones without a notch. */
const plainBarHeight = 20;
/** On iPhones with a notch, titles are this much below the end of the status bar. */
const belowNotch = 12;

/** The width of the widest iPhone in points. */
const widestPhone = 440;

export function measureScreen(machine: System, hasAndroidNotch: boolean) {
  const window = machine.windowSize();
  const isAndroid = machine.os === 'android';
  const isIOS = !isAndroid;
  const isIPhone = isIOS && !machine.isBrowser;
  const hasKnownNotch = isIPhone && notchedIPhoneHeights.includes(window.height);
  const isIOSNotch = hasKnownNotch || machine.iPhoneTopInset > plainBarHeight;
  const isAndroidNotch = isAndroid && hasAndroidNotch;

  // In browsers no status bar covers the app, so titles only need a small margin.
  let statusBarHeight = machine.isBrowser ? 8 : machine.androidStatusBarHeight;
  if (isIPhone) statusBarHeight = Math.max(plainBarHeight, machine.iPhoneTopInset - belowNotch);
  if (hasKnownNotch) statusBarHeight = islandIPhoneHeights.includes(window.height) ? 40 : 30;

  /** On Android the window size excludes the notch, although the app also draws beside it. */
  const heightBesideWindow = isAndroidNotch ? statusBarHeight : 0;

  return {
    /** The size of the app: first that of the window, then that of the root view. */
    dimensions: window,
    pixelRatio: machine.pixelRatio,
    get width() {
      return this.dimensions.width;
    },
    height: window.height + heightBesideWindow,
    /**
     * The factor for text and some icons: the width of the screen relative to a phone of 375 points. In a browser page
     * that the user has zoomed, the width is small, but the text should stay large. A browser window can be wider than
     * any phone, but its rows and title bars aren't higher, so larger text would be cut off.
     */
    sizeScale: (machine.isBrowser ? Math.min(Math.max(window.width, 320), widestPhone) : window.width) / 375,
    /** Whether the page is narrower than any phone because the user has zoomed in. Rows have to wrap then. */
    get isZoomed() {
      return this.width < 320;
    },
    getHeight() {
      // After the first layout, the height of the root view includes the area beside the notch.
      return this.dimensions.height + (this.dimensions === window ? heightBesideWindow : 0);
    },
    get navBarHeight() {
      return statusBarHeight + 44 + (isIOSNotch ? belowNotch : 0);
    },
    /** The height of Android's navigation bar below the app, in points. */
    get bottomNavigationBarHeight() {
      if (isIOS) return 0;
      const below = machine.screenSize().height - this.dimensions.height;
      return below < 20 ? 0 : below;
    },
    get contentHeight() {
      return this.height - this.navBarHeight;
    },
    get bodyHeight2() {
      return this.height - this.navBarHeight + heightBesideWindow;
    },
    get bodyHeight() {
      return this.dimensions.height - this.navBarHeight;
    },
    get statusBarHeight() {
      return statusBarHeight;
    },
    get contentHeightWithoutStatusBar() {
      return this.contentHeight + statusBarHeight;
    },
    isIOS,
    isAndroid,
    isOldAndroid: isAndroid && machine.apiLevel <= 20,
    isNotch: isAndroidNotch || isIOSNotch,
    isAndroidNotch,
    /** Always false, because no known phone has a notch in the left corner. The status bar would leave space for it. */
    isLeftCornerNotch: false,
    isIOSNotch,
    isIPhoneX: isIOSNotch,
    isIPhone12: isIPhone && iPhone12Heights.includes(window.height),
    tabbarHeight: 54 + (isIOSNotch ? 16 : 0),
  };
}

export const Screen = measureScreen(system, nativeTools.isNotch === true);
