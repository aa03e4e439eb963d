/*
 * Checks what `showBanner` does to the shared list of toasts. Fake timers keep banners from
 * expiring by themselves.
 */
import { Siblings } from './Siblings';
import { type Banner, showBanner, toastStore } from './toasts';

const banner = { title: '沈砚秋', line: '在吗？', onPress: jest.fn() };

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  globalThis.isAppPro = undefined;
  jest.useRealTimers();
});

it('shows no banners in the pro edition', () => {
  showBanner(banner);
  expect(toastStore.current()).toHaveLength(1);
  globalThis.isAppPro = true;
  // This call returns null, but first hides the banner that is already visible.
  showBanner(banner);
  expect(toastStore.current()).toHaveLength(0);
});

it('closes overlays before the screen of a tapped banner opens', () => {
  Siblings.show('picture');
  // The expectation runs inside the callback, so it checks the order of the steps.
  banner.onPress.mockImplementation(() => expect(Siblings.hasSiblings()).toBe(false));
  showBanner(banner);
  (toastStore.current()[0].content as { banner: Banner }).banner.onPress();
  expect(banner.onPress).toHaveBeenCalled();
});
