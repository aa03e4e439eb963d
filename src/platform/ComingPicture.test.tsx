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
/** Presses "next" on a line that answers so to each of the picture's requests. */
async function finish(...answers: ('load' | 'error')[]) {
  let outcome = '';
  await act(async () => {
    allCome(toCome).then(
      () => (outcome = 'finished'),
      () => (outcome = 'kept back'),
    );
  });
  for (const answer of answers) {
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

it('comes by itself when the line is there again', () => {
  const failed = image().instance;
  act(() => jest.advanceTimersByTime(1000));
  expect(image().instance).not.toBe(failed);
});

it('is asked for again, and told of as long as the line keeps it back', async () => {
  line.mockRejectedValue(new TypeError('offline'));
  expect(await finish('error')).toBe('kept back');
  expect(await finish('load')).toBe('finished');
});

it('is asked for once more when its host answers, which may not have it', async () => {
  line.mockResolvedValue({ status: 200 } as Response);
  expect(await finish('error', 'load')).toBe('finished');
  expect(toCome.size).toBe(0);
});

it('holds up nobody when its host does not have it', async () => {
  line.mockResolvedValue({ status: 404 } as Response);
  expect(await finish('error', 'error')).toBe('finished');
});

it('is waited for when it is a photo of the phone, unless that has it no more', async () => {
  show('ph://1/L0/001');
  expect(await finish()).toBe('');
  await act(async () => fireEvent(image(), 'load'));
  expect(await finish()).toBe('finished');
  show('ph://in-the-cloud');
  expect(await finish('error')).toBe('kept back');
  for (const gone of ['content://media/1', 'ph://deleted']) {
    show(gone);
    expect(await finish('error', 'error')).toBe('finished');
  }
});
