/*
 * Tests how long the capture of a canvas waits for a picture, and when it gives up. Before each
 * test, `show` renders a picture whose first request fails. `finish` then runs `allCome` on the
 * same set that the picture registers in, while fake timers drive its polling.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { allCome, ComingPicture, nothingToCome, type PictureToCome, ToCome } from './ComingPicture';

jest.mock('expo-media-library', () => ({
  Asset: jest.fn((id: string) => ({
    async getMediaType() {
      if (id === 'ph://deleted') throw new Error('Asset not found');
    },
  })),
}));

const line = jest.spyOn(globalThis, 'fetch');

const image = () => screen.UNSAFE_getByType(Image);
/**
 * Waits for the pictures of a canvas as the editor's "next" button does, and fires one of the given events for each
 * attempt to load the picture.
 */
async function finish(...answers: ('load' | 'error')[]) {
  // Stays empty while `allCome` is still waiting.
  let outcome = '';
  await act(async () => {
    allCome(toCome).then(
      () => (outcome = 'finished'),
      () => (outcome = 'kept back'),
    );
  });
  for (const answer of answers) {
    // `allCome` polls every 50 ms. This step lets it notice the previous answer and render a new
    // image view, which then receives the event.
    await act(() => jest.advanceTimersByTimeAsync(50));
    fireEvent(image(), answer);
  }
  await act(() => jest.advanceTimersByTimeAsync(50));
  return outcome;
}

let toCome: Set<PictureToCome>;
function show(uri: string) {
  toCome = new Set();
  render(
    <ToCome value={{ ...nothingToCome(), picturesToCome: toCome }}>
      <ComingPicture source={{ uri }} />
    </ToCome>,
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  show('https://pictures/a.jpg');
  fireEvent(image(), 'error');
});
afterEach(() => jest.useRealTimers());

it('reloads a failed picture automatically', () => {
  const failed = image().instance;
  act(() => jest.advanceTimersByTime(1000));
  expect(image().instance).not.toBe(failed);
});

it('retries a failed picture, and rejects while there is no network', async () => {
  // A rejected request counts as a missing network, so `allCome` rejects after one attempt and
  // needs no second answer.
  line.mockRejectedValue(new TypeError('offline'));
  expect(await finish('error')).toBe('kept back');
  expect(await finish('load')).toBe('finished');
});

it('retries a failed picture once more when its host responds again', async () => {
  line.mockResolvedValue({ status: 200 } as Response);
  expect(await finish('error', 'load')).toBe('finished');
  expect(toCome.size).toBe(0);
});

it('does not wait for a picture that its host does not have', async () => {
  // A status below 500 means that the host has answered. After two failed attempts the capture
  // goes ahead without the picture.
  line.mockResolvedValue({ status: 404 } as Response);
  expect(await finish('error', 'error')).toBe('finished');
});

it('waits for photos of the device, unless they were deleted', async () => {
  show('ph://1/L0/001');
  expect(await finish()).toBe('');
  await act(async () => fireEvent(image(), 'load'));
  expect(await finish()).toBe('finished');
  show('ph://in-the-cloud');
  // The mocked library finds this photo, so it may still load.
  expect(await finish('error')).toBe('kept back');
  for (const gone of ['content://media/1', 'ph://deleted']) {
    show(gone);
    expect(await finish('error', 'error')).toBe('finished');
  }
});
