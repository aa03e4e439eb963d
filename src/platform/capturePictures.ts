/** The pictures of a captured view, made part of its picture: no larger than they are drawn, and kept for the next capture. */
import type { PictureSize } from './contracts';
import { changesOf, readBlob, toDataAddress } from './fileStore';

const absolute = (address: string) => new URL(address, document.baseURI).href;

/** Sizes grow in steps, so that a picture that is pinched a little needs no new copy. */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(4 * Math.log2(Math.max(length, 16))) / 4));

/** Where an element draws a picture: its address, and whether the picture is scaled to the element. */
function* drawnPictures(element: Element): Generator<[address: string, isScaled: boolean]> {
  const { backgroundImage, backgroundSize, objectFit } = getComputedStyle(element);
  const background = /^url\("(.*)"\)$/.exec(backgroundImage)?.[1];
  if (background) yield [background, backgroundSize !== 'auto'];
  if (element instanceof HTMLImageElement) yield [element.currentSrc, objectFit !== 'none' && objectFit !== 'scale-down'];
  if (element instanceof SVGImageElement) yield [element.href.baseVal, true];
}

function ownScale(element: Element): number {
  const { transform } = getComputedStyle(element);
  if (transform === 'none') return 1;
  const { a, b, c, d } = new DOMMatrix(transform);
  return Math.sqrt(Math.abs(a * d - b * c));
}

function sizeOf(element: Element): PictureSize {
  if (element instanceof HTMLElement) return { width: element.offsetWidth, height: element.offsetHeight };
  return element.getBoundingClientRect();
}

/** Null for a picture that is drawn in its own size. */
export type NeededSize = PictureSize | null;

/** How many pixels of the capture each picture covers at most, by its address. */
export function measurePictures(view: Element, pixelsPerPoint: number): Map<string, NeededSize> {
  const sizes = new Map<string, NeededSize>();
  const scales = new Map<Element | null, number>([[view, pixelsPerPoint]]);
  for (const element of Array.from(view.querySelectorAll('*'))) {
    const scale = scales.get(element.parentElement)! * ownScale(element);
    scales.set(element, scale);
    for (const [address, isScaled] of drawnPictures(element)) {
      if (!address || address.startsWith('data:')) continue;
      const key = absolute(address);
      const { width, height } = sizeOf(element);
      const known = sizes.get(key) ?? { width: 0, height: 0 };
      const isWhole = !isScaled || sizes.get(key) === null;
      sizes.set(
        key,
        isWhole
          ? null
          : { width: Math.max(known.width, step(width * scale)), height: Math.max(known.height, step(height * scale)) },
      );
    }
  }
  return sizes;
}

/** Fills the needed size, whatever its proportions. */
async function shrink(picture: Blob, size: NeededSize): Promise<Blob> {
  if (!size || !/^image\/(jpeg|png|webp)$/.test(picture.type)) return picture;
  const bitmap = await createImageBitmap(picture);
  const scale = Math.max(size.width / bitmap.width, size.height / bitmap.height);
  if (scale > 0.8) return picture;
  const canvas = new OffscreenCanvas(Math.round(bitmap.width * scale), Math.round(bitmap.height * scale));
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return canvas.convertToBlob({ type: picture.type === 'image/jpeg' ? 'image/jpeg' : 'image/webp', quality: 0.95 });
}

const copies = new Map<string, Promise<string>>();
const mostCopies = 60;

/** The picture as a data address. */
export function embedPicture(address: string, size: NeededSize = null): Promise<string> {
  const key = `${address} ${changesOf(address)} ${size?.width}x${size?.height}`;
  const copy = copies.get(key) ?? readBlob(address).then((picture) => shrink(picture, size)).then(toDataAddress);
  // The latest used is the last to go.
  copies.delete(key);
  copies.set(key, copy);
  copy.catch(() => copies.delete(key));
  if (copies.size > mostCopies) copies.delete(copies.keys().next().value!);
  return copy;
}
