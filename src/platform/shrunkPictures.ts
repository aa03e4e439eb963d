/** Android halves the pixels of larger pictures that it shows until they fit, and halves them again. */
import type { PictureSize } from './contracts';
import { isDrawable } from './pictureCopies';
import { pictures } from './pictures';
import { wait } from './promises';

/** In pixels: the longest side that Android leaves as it is. */
const longestShown = 2048;

/** A picture on a canvas that may need more pixels for the finished picture than it has on the screen. */
export interface ShrunkPicture {
  address: string;
  /** As many as it covers in the finished picture. */
  pixels: PictureSize;
  /** Resolves when all pixels of its file are there, or can't be: a phone may lack the memory. */
  showWhole: (file: string) => Promise<void>;
  shrink: () => void;
}

/** Whether more pixels are needed than halving leaves. */
function isBlurred(size: PictureSize, pixels: PictureSize): boolean {
  const longest = Math.max(size.width, size.height);
  const halvings = Math.max(0, Math.ceil(Math.log2(longest / longestShown)));
  return halvings > 0 && Math.max(pixels.width / size.width, pixels.height / size.height) > 0.5 ** halvings;
}

/** For a picture's file to come from its host, in milliseconds. */
const patience = 10_000;

async function readFile({ address }: ShrunkPicture): Promise<PictureSize & { file: string }> {
  const file = address.startsWith('http') ? await pictures.cache(address) : address;
  return { file, ...(await pictures.measure(file)) };
}

/** The largest first, as together they take no more memory than one may. */
async function showWhole(all: ShrunkPicture[]): Promise<void> {
  let pixelsShown = 0;
  for (const picture of all) {
    const { width, height } = picture.pixels;
    // Halving leaves as many in any case.
    if (Math.max(width, height) <= longestShown / 2) continue;
    // One whose file can't be read is taken as it is seen.
    const found = await Promise.race([readFile(picture), wait(patience)]).catch(() => undefined);
    if (!found || !isBlurred(found, picture.pixels)) continue;
    const sum = pixelsShown + found.width * found.height;
    if (!isDrawable({ width: sum, height: 1 })) continue;
    pixelsShown = sum;
    await picture.showWhole(found.file);
  }
}

/** Takes a picture of a page. Its own pictures have all their pixels as long as that takes. */
export async function whileWhole<Taken>(shrunk: Set<ShrunkPicture>, take: () => Promise<Taken>): Promise<Taken> {
  const all = [...shrunk].sort((one, other) => other.pixels.width - one.pixels.width);
  await showWhole(all);
  return take().finally(() => all.forEach(({ shrink }) => shrink()));
}
