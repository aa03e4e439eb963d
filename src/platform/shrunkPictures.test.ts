/*
 * Checks which pictures `whileWhole` enlarges before the capture and that it shrinks all of them
 * afterwards.
 */
import { pictures } from './pictures';
import { whileWhole } from './shrunkPictures';

const sizes: Record<string, [width: number, height: number]> = {
  'photo.jpg': [4160, 3120],
  'small.jpg': [2000, 1500],
  'huge.jpg': [8160, 6120],
  'other.jpg': [4160, 3120],
};

const shrunk = (address: string, width: number) => ({
  address,
  pixels: { width, height: (width * 3) / 4 },
  showWhole: jest.fn(async () => undefined),
  shrink: jest.fn(),
});

it('shows downsampled pictures at full resolution during a capture, as far as memory allows', async () => {
  // Keeps the ten-second limit for reading a file from elapsing or outliving the test.
  jest.useFakeTimers();
  jest.spyOn(pictures, 'measure').mockImplementation(async (address) => {
    const [width, height] = sizes[address];
    return { width, height };
  });
  // Taken by falling width: "other.jpg" is shown with 12,979,200 pixels, "gone.jpg" can't be
  // measured, "huge.jpg" exceeds the memory, "small.jpg" is never downsampled, "photo.jpg" at 1500
  // would bring the sum to 25,958,400, and at 1000 it is below the 1024 limit.
  const all = [
    shrunk('gone.jpg', 4000),
    shrunk('huge.jpg', 4000),
    shrunk('small.jpg', 2500),
    shrunk('photo.jpg', 1000),
    shrunk('photo.jpg', 1500),
    shrunk('other.jpg', 4160),
  ];
  const seen = () => all.filter(({ showWhole }) => showWhole.mock.calls.length > 0);
  expect(await whileWhole(new Set(all), async () => seen())).toEqual([all[5]]);
  for (const { shrink } of all) expect(shrink).toHaveBeenCalled();
});
