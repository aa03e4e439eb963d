/*
 * Fires native SDK events by hand and checks how splash listeners and the size of a feed
 * advertisement respond to them.
 */
import { act, render } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { nativeLog } from '@/platform/nativeLog';

import { ad } from './ads';

test('only the latest listener of a splash event is called', () => {
  const first = jest.fn();
  const second = jest.fn();
  ad.startSplash({ appid: '1', codeid: '2' }).subscribe('onAdClose', first);
  // Both `startSplash` calls share one map of listeners, so this subscription removes the first
  // one.
  ad.startSplash({ appid: '1', codeid: '2' }).subscribe('onAdClose', second);
  nativeLog.fire('SplashAd-onAdClose', { reason: 'skip' });
  expect(first).not.toHaveBeenCalled();
  expect(second.mock.calls).toEqual([[{ reason: 'skip' }]]);
});

test('a feed advertisement gets the height that the SDK reports, and keeps it', () => {
  const onAdLayout = jest.fn();
  const view = render(<ad.Feed codeid="7" adWidth={300} onAdLayout={onAdLayout} />);
  const size = () => StyleSheet.flatten(view.toJSON() && (view.toJSON() as any).props.style);
  expect(size()).toEqual({ width: 300, height: 0 });
  act(() => nativeLog.fire('FeedAd-onAdLayout', { height: 80 }));
  // A layout without a height is dropped before it reaches the state or the callback, hence 80
  // stays and `onAdLayout` counts one call.
  act(() => nativeLog.fire('FeedAd-onAdLayout', {}));
  expect(size()).toEqual({ width: 300, height: 80 });
  expect(onAdLayout).toHaveBeenCalledTimes(1);
  view.rerender(<ad.Feed codeid="7" visible={false} />);
  expect(view.toJSON()).toBeNull();
});
