import { network } from './network';

/** The delays between the attempts to load a file, in seconds. */
export const pauses = [1, 2, 4, 8, 16, 30, 30, 30];

/**
 * Calls `ask`, which requests a file again, after a delay or as soon as the network is back. `tries` is the number of
 * previous retries, which determines the delay. After the last delay, the file is probably missing on its host, so the
 * delays only start again when the network changes. Returns a function that cancels the call.
 */
export function later(tries: number, ask: () => void): () => void {
  const pause = pauses[tries % (pauses.length + 1)];
  const timer = pause && setTimeout(run, 1000 * pause);
  const stopWaiting = network.onChange((isConnected) => isConnected && run());
  function stop() {
    clearTimeout(timer);
    stopWaiting();
  }
  function run() {
    stop();
    ask();
  }
  return stop;
}
