/**
 * The screen metrics that all layout reads, in points. They are taken when the app loads; the root
 * component writes its laid-out size into `dimensions` and `height` afterwards.
 */
import type { System } from '@/platform/contracts';
import { nativeTools } from '@/platform/nativeTools';
import { system } from '@/platform/system';

/** Window heights of the iPhones that have a notch or an island; 693 is that of many whose user has enlarged everything. */
const notchedIPhoneHeights = [693, 812, 896, 844, 926, 852, 932, 874, 912, 956];
const iPhone12Heights = [844, 926];
const islandIPhoneHeights = [852, 932, 874, 912, 956];
/** The bar of iPhones without a notch. */
const plainBarHeight = 20;
/** Where there is one, titles stand this much lower than the bar ends. */
const belowNotch = 12;

export function measureScreen(machine: System, hasAndroidNotch: boolean) {
  const window = machine.windowSize();
  const isAndroid = machine.os === 'android';
  const isIOS = !isAndroid;
  const isIPhone = isIOS && !machine.isBrowser;
  const hasKnownNotch = isIPhone && notchedIPhoneHeights.includes(window.height);
  const isIOSNotch = hasKnownNotch || machine.iPhoneTopInset > plainBarHeight;
  const isAndroidNotch = isAndroid && hasAndroidNotch;

  // In browsers no bar lies over the app: only a little air above the titles.
  let statusBarHeight = machine.isBrowser ? 8 : machine.androidStatusBarHeight;
  if (isIPhone) statusBarHeight = Math.max(plainBarHeight, machine.iPhoneTopInset - belowNotch);
  if (hasKnownNotch) statusBarHeight = islandIPhoneHeights.includes(window.height) ? 40 : 30;

  /** Android leaves the notch out of the window although the app draws there. */
  const heightBesideWindow = isAndroidNotch ? statusBarHeight : 0;

  return {
    /** The app's size: the window's at first, then the root view's. */
    dimensions: window,
    pixelRatio: machine.pixelRatio,
    get width() {
      return this.dimensions.width;
    },
    height: window.height + heightBesideWindow,
    /**
     * What texts and some icons are multiplied by: the width against a 375-point phone. A page that was zoomed is a
     * narrow one, whose letters somebody wants to be large.
     */
    sizeScale: (machine.isBrowser ? Math.max(window.width, 320) : window.width) / 375,
    /** Narrower than any phone: a page that was zoomed. What stands side by side has to break into lines. */
    get isZoomed() {
      return this.width < 320;
    },
    getHeight() {
      // The root view has that part in it, once it is laid out.
      return this.dimensions.height + (this.dimensions === window ? heightBesideWindow : 0);
    },
    get navBarHeight() {
      return statusBarHeight + 44 + (isIOSNotch ? belowNotch : 0);
    },
    /** Android's own bar below the app. */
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
    /** No phone has one; the bars make room for it all the same. */
    isLeftCornerNotch: false,
    isIOSNotch,
    isIPhoneX: isIOSNotch,
    isIPhone12: isIPhone && iPhone12Heights.includes(window.height),
    tabbarHeight: 54 + (isIOSNotch ? 16 : 0),
  };
}

export const Screen = measureScreen(system, nativeTools.isNotch === true);
