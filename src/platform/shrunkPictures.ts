/**
 * Shows downsampled pictures at full resolution while a canvas is captured. Android halves the width and height of a
 * picture on the screen until no side is longer than 2048 pixels (`DownsampleMode.AUTO` in `FrescoModule.kt`).
 */
import type { PictureSize } from './contracts';
import { isDrawable } from './pictureCopies';
import { pictures } from './pictures';
import { wait } from './promises';

/** The longest side of a picture that Android shows without downsampling, in pixels. */
const longestShown = 2048;

/** A picture on a canvas that Android may show downsampled, although the captured canvas needs more pixels. */
export interface ShrunkPicture {
  address: string;
  /** The size of the picture in the captured canvas, in pixels. */
  pixels: PictureSize;
  /**
   * Resolves when the picture is shown at full resolution, or can't be, for example because the phone lacks the memory.
   */
  showWhole: (file: string) => Promise<void>;
  shrink: () => void;
}

/** Whether the captured canvas needs more pixels than the downsampled picture has. */
function isBlurred(size: PictureSize, pixels: PictureSize): boolean {
  const longest = Math.max(size.width, size.height);
  const halvings = Math.max(0, Math.ceil(Math.log2(longest / longestShown)));
  return halvings > 0 && Math.max(pixels.width / size.width, pixels.height / size.height) > 0.5 ** halvings;
}

/** How long to wait for the download of a picture, in milliseconds. */
const patience = 10_000;

async function readFile({ address }: ShrunkPicture): Promise<PictureSize & { file: string }> {
  const file = address.startsWith('http') ? await pictures.cache(address) : address;
  return { file, ...(await pictures.measure(file)) };
}

/** Shows pictures at full resolution, the largest first, until they take as much memory as a single picture may. */
async function showWhole(all: ShrunkPicture[]): Promise<void> {
  let pixelsShown = 0;
  for (const picture of all) {
    const { width, height } = picture.pixels;
    // Skips pictures that the capture shows small: even downsampled ones have enough pixels for it.
    if (Math.max(width, height) <= longestShown / 2) continue;
    // If the file of a picture can't be read, the picture is captured as it appears on the screen.
    const found = await Promise.race([readFile(picture), wait(patience)]).catch(() => undefined);
    if (!found || !isBlurred(found, picture.pixels)) continue;
    const sum = pixelsShown + found.width * found.height;
    if (!isDrawable({ width: sum, height: 1 })) continue;
    pixelsShown = sum;
    await picture.showWhole(found.file);
  }
}

/** Captures a canvas by calling `take`. Meanwhile, its pictures are shown at full resolution. */
export async function whileWhole<Taken>(shrunk: Set<ShrunkPicture>, take: () => Promise<Taken>): Promise<Taken> {
  const all = [...shrunk].sort((one, other) => other.pixels.width - one.pixels.width);
  await showWhole(all);
  return take().finally(() => all.forEach(({ shrink }) => shrink()));
}
