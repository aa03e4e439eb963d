import { showBanner, toastStore } from './toasts';

const banner = { title: '沈砚秋', line: '在吗？', onPress: jest.fn() };

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  globalThis.isAppPro = undefined;
  jest.useRealTimers();
});

it('leaves people in the professional edition in peace', () => {
  showBanner(banner);
  expect(toastStore.current()).toHaveLength(1);
  globalThis.isAppPro = true;
  showBanner(banner);
  expect(toastStore.current()).toHaveLength(0);
});
