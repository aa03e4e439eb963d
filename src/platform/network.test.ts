import { addNetworkStateListener } from 'expo-network';

import { network } from './network';

jest.mock('expo-network', () => ({ addNetworkStateListener: jest.fn() }));

test('whoever begins to listen hears of the next change, and not of how things stand', () => {
  const watches = new Set<(state: object) => void>();
  const report = (state: object) => [...watches].forEach((tell) => tell(state));
  jest.mocked(addNetworkStateListener).mockImplementation((listener) => {
    watches.add(listener);
    // As iPhones do.
    if (watches.size === 1) report({ isConnected: true, type: 'WIFI' });
    return { remove: () => void watches.delete(listener) };
  });
  network.onChange(() => undefined)();

  const listener = jest.fn();
  network.onChange(listener);
  // Android's signal has become weaker.
  report({ isConnected: true, type: 'WIFI' });
  expect(listener).not.toHaveBeenCalled();
  report({ isConnected: false, type: 'NONE' });
  report({ isConnected: true, type: 'CELLULAR' });
  expect(listener.mock.calls).toEqual([[false], [true]]);
});
