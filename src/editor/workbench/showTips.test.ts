/*
 * Tests the hints and overlays of the editor against the real `Siblings` list, while the toast and
 * the focus of the screen are mocked. The overlays are plain strings, so the list can be compared
 * directly.
 */
import { renderHook } from '@testing-library/react-native';

import { backKey } from '@/platform/backKey';
import { Siblings } from '@/services/Siblings';

import { toast } from '@/services/tools/feedback';

import { layOver, showTips, useLayOver } from './showTips';

jest.mock('@/services/tools/feedback', () => ({ toast: jest.fn() }));
/**
 * Jest lets a mock factory refer to outer variables only if their names start with `mock`.
 */
let mockIsInFront = true;
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => mockIsInFront }));

it('shows hints that are strings, and ignores everything else', async () => {
  const tips = [{ tips: '双击换一句' }, ['长按'], 7, '双指缩放'];
  // The index serves as the name, so each hint has its own key in the settings.
  for (const [at, each] of tips.entries()) await showTips('template', { name: `${at}`, tips: each as string });
  expect(jest.mocked(toast).mock.calls.map(([text]) => text)).toEqual(['双指缩放']);
});

it('shows an overlay once the open dialogue has closed, and never closes a later dialogue', () => {
  const shown = () => Siblings.siblings.map(({ element }) => element);
  Siblings.show('fonts');
  // A dialogue is open, so the overlay isn't shown yet and waits for `on-modal-shown`.
  const takeAway = layOver('tips');
  expect(shown()).toEqual(['fonts']);
  Siblings.destroy(true);
  expect(shown()).toEqual(['tips']);
  Siblings.show('fonts');
  // Closes by the number that `show` returned for the tips, so the later dialogue stays.
  takeAway();
  expect(shown()).toEqual(['fonts']);
  Siblings.destroy();
  expect(shown()).toEqual([]);
});

it('shows an overlay again when its screen returns, unless the user has closed it with the back key', () => {
  const listen = jest.spyOn(backKey, 'addListener');
  const close = jest.fn();
  // The overlay is wanted until `close` has been called, as if the caller remembered that the user
  // closed it.
  const { rerender } = renderHook(() => useLayOver(close.mock.calls.length === 0, 'tips', close));
  const countAfterReturn = () => {
    // Leaving the screen takes the overlay away, and returning lays it over anew. The loop ends
    // with the screen in front.
    for (mockIsInFront of [false, true]) rerender({});
    return Siblings.siblings.length;
  };
  const pressBack = () => {
    // The listener only notes the key and returns false, so the test removes the overlays itself.
    expect(listen.mock.lastCall![0]()).toBe(false);
    Siblings.destroy();
  };
  // A tap on a banner closes all overlays, too.
  Siblings.destroy();
  expect(countAfterReturn()).toBe(1);
  // The back key closes what is on top. The user may not have seen the tips below it.
  Siblings.show('fonts');
  pressBack();
  expect(close).not.toHaveBeenCalled();
  expect(countAfterReturn()).toBe(1);
  pressBack();
  expect(close).toHaveBeenCalledTimes(1);
  expect(countAfterReturn()).toBe(0);
});
