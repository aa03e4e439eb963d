import { appState } from './appState';
import { HttpError } from './failures';
import { wait } from './promises';

/** How long the network needs to reconnect after the app has returned to the foreground, in milliseconds. */
const awakeningTime = 1000;

/**
 * Sends a request again if iOS has interrupted it because the app was in the background. Waits until the app is in the
 * foreground. For requests that mustn't run twice, `mayRepeat` decides whether to send them again.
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
