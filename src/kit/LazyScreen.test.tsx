/*
 * Checks both recoveries of a lazy screen: a tap renders crashed content again, and a returning
 * network repeats a failed download.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { network } from '@/platform/network';

import { LazyScreen } from './LazyScreen';

test('a screen that crashes can be retried, and leaves the views beside it intact', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  let isBroken = true;
  function Fragile() {
    if (isBroken) throw new Error('no work');
    return <Text>诗</Text>;
  }
  render(
    <>
      <Text>首页</Text>
      <LazyScreen load={async () => ({ default: Fragile })} screenProps={{}} />
    </>,
  );
  await act(async () => undefined);
  screen.getByText('首页');
  // Must precede the press, because the retry renders the same `Fragile` again without another
  // download.
  isBroken = false;
  fireEvent.press(screen.getByText('点击重新加载'));
  screen.getByText('诗');
  log.mockRestore();
});

test('a screen whose code failed to download is loaded when the network is back', async () => {
  let change = (_isConnected: boolean): void => {};
  jest.spyOn(network, 'onChange').mockImplementation((listener) => {
    change = listener;
    return () => undefined;
  });
  // Only the first call rejects; the default result set in the next statement answers the second.
  const load = jest.fn().mockRejectedValueOnce(new Error('offline'));
  render(<LazyScreen load={load.mockResolvedValue({ default: () => <Text>诗</Text> })} screenProps={{}} />);
  await act(async () => undefined);
  screen.getByText('点击重新加载');
  // The report clears the failure, so the effect calls `load` again; the async `act` lets that
  // promise settle.
  await act(async () => change(true));
  screen.getByText('诗');
});
