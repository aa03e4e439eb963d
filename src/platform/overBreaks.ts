import { appState } from './appState';
import { HttpError } from './failures';
import { wait } from './promises';

/** In which the network is up again, in milliseconds. */
const awakeningTime = 1000;

/**
 * iPhones cut off an app that nobody looks at. What may go out twice begins anew once the app is seen again; for all
 * else `mayRepeat` asks then.
 */
export async function overBreaks<Answer>(send: () => Promise<Answer>, mayRepeat = async () => true): Promise<Answer> {
  let wasAway = appState.current() === 'background';
  const stopWatching = appState.onChange((state) => (wasAway ||= state === 'background'));
  try {
    return await send();
  } catch (failure) {
    const isCutOff = wasAway && failure instanceof HttpError && failure.code !== 'FILE';
    if (!isCutOff) throw failure;
    do await wait(awakeningTime);
    while (appState.current() === 'background');
    if (!(await mayRepeat())) throw failure;
  } finally {
    stopWatching();
  }
  return overBreaks(send, mayRepeat);
}
