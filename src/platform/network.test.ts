import { addNetworkStateListener } from 'expo-network';

import { network } from './network';

jest.mock('expo-network', () => ({ addNetworkStateListener: jest.fn() }));

test('calls a new listener at the next change, but not with the current state', () => {
  const watches = new Set<(state: object) => void>();
  const report = (state: object) => [...watches].forEach((tell) => tell(state));
  jest.mocked(addNetworkStateListener).mockImplementation((listener) => {
    watches.add(listener);
    // iOS reports the current state to the first listener immediately.
    if (watches.size === 1) report({ isConnected: true, type: 'WIFI' });
    return { remove: () => void watches.delete(listener) };
  });
  network.onChange(() => undefined)();

  const listener = jest.fn();
  network.onChange(listener);
  // Android also reports a change of the signal strength.
  report({ isConnected: true, type: 'WIFI' });
  expect(listener).not.toHaveBeenCalled();
  report({ isConnected: false, type: 'NONE' });
  report({ isConnected: true, type: 'CELLULAR' });
  expect(listener.mock.calls).toEqual([[false], [true]]);
});
