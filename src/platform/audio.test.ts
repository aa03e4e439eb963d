/*
 * Sends status updates by hand to a fake player, to check how a sound recovers from an error: one
 * report to the caller, then a fresh player on the next `play`.
 */
import { createAudioPlayer } from 'expo-audio';

import { audio } from './audio';

jest.mock('expo-audio', () => ({ createAudioPlayer: jest.fn(), setAudioModeAsync: async () => undefined }));

test('reports a failed sound only once, and retries it with a new player', async () => {
  const players: { report: (status: object) => void; play: jest.Mock; remove: jest.Mock }[] = [];
  jest.mocked(createAudioPlayer).mockImplementation(() => {
    const player = {
      report: () => undefined,
      play: jest.fn(),
      pause: jest.fn(),
      remove: jest.fn(),
      release: jest.fn(),
    };
    players.push(player);
    // Keeps the listener that `makePlayer` registers, so that the test can call it as `report`.
    return Object.assign(player, {
      addListener: (_event: string, listener: () => undefined) => void (player.report = listener),
    }) as never;
  });
  const onStop = jest.fn();
  const sound = audio.open('https://a.test/gone.mp3', { onStop });
  sound.play();
  players[0].report({ error: 'Response code: 404' });
  players[0].report({ error: 'Response code: 404' });
  expect(onStop.mock.calls).toEqual([[true]]);

  sound.play();
  // `play` starts the player only once the promise for the audio mode has settled, which takes one
  // microtask here.
  await Promise.resolve();
  expect(players[0].remove).toHaveBeenCalled();
  expect(players[1].play).toHaveBeenCalled();
});
