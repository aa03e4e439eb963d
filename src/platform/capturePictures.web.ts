/** The pictures of a captured view, made part of its picture: no larger than they are drawn, and kept for the next capture. */
import type { PictureSize } from './contracts';
import { showImage, withAddress } from './drawPicture.web';
import { changesOf, readBlob, toDataAddress } from './fileStore.web';

const absolute = (address: string) => new URL(address, document.baseURI).href;

/** Sizes grow in steps, so that a picture that is pinched a little needs no new copy. */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(4 * Math.log2(Math.max(length, 16))) / 4));

/** Where an element draws a picture. */
interface Place {
  address: string;
  /** The picture is scaled to the element. */
  isScaled: boolean;
  /** Gives the element's copy another address. */
  put(address: string): void;
}

const fits: Record<string, string> = { cover: 'cover', contain: 'contain', '100% 100%': 'fill' };

/** Safari leaves large pictures out of a drawing while it decodes them, unless they are elements that say otherwise. */
const decodeAtOnce = (image: Element) => image.setAttribute('decoding', 'sync');

/** An element that shows what was a background. */
function newImage(address: string, objectFit: string): Element {
  const image = document.createElement('img');
  image.setAttribute('src', address);
  decodeAtOnce(image);
  Object.assign(image.style, {
    position: 'absolute',
    inset: 0,
    width: '100%',
    height: '100%',
    objectFit,
    borderRadius: 'inherit',
  });
  return image;
}

function* placesIn(element: Element, copy: Element): Generator<Place> {
  const { backgroundImage, backgroundSize, backgroundPosition, backgroundRepeat, objectFit, position } =
    getComputedStyle(element);
  const background = /^url\("(.*)"\)$/.exec(backgroundImage)?.[1];
  if (background) {
    const fit =
      position !== 'static' &&
      backgroundPosition === '50% 50%' &&
      backgroundRepeat === 'no-repeat' &&
      fits[backgroundSize];
    const put = (address: string) => {
      (copy as HTMLElement).style.backgroundImage = fit ? 'none' : `url("${address}")`;
      if (fit) copy.prepend(newImage(address, fit));
    };
    yield { address: background, isScaled: backgroundSize !== 'auto', put };
  }
  if (element instanceof HTMLImageElement) {
    decodeAtOnce(copy);
    const put = (address: string) => copy.setAttribute('src', address);
    yield { address: element.currentSrc, isScaled: objectFit !== 'none' && objectFit !== 'scale-down', put };
  }
  if (element instanceof SVGImageElement) {
    yield { address: element.href.baseVal, isScaled: true, put: (address) => copy.setAttribute('href', address) };
  }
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
type NeededSize = PictureSize | null;

interface FoundPictures {
  /** How many pixels of the capture each picture covers at most, by its address. */
  sizes: Map<string, NeededSize>;
  places: { key: string; put: Place['put'] }[];
}

function findPictures(view: Element, copy: Element, shown: Element[], pixelsPerPoint: number): FoundPictures {
  const sizes: FoundPictures['sizes'] = new Map();
  const places: FoundPictures['places'] = [];
  const scales = new Map<Element | null, number>([[view.parentElement, pixelsPerPoint / ownScale(view)]]);
  const copies = [copy, ...Array.from(copy.querySelectorAll('*'))];
  [view, ...Array.from(view.querySelectorAll('*'))].forEach((element, at) => {
    const scale = scales.get(element.parentElement)! * ownScale(element);
    scales.set(element, scale);
    if (!shown.some((each) => each.contains(element))) return;
    for (const { address, isScaled, put } of placesIn(element, copies[at])) {
      if (!address || address.startsWith('data:')) continue;
      const key = absolute(address);
      const { width, height } = sizeOf(element);
      const known = sizes.get(key) ?? { width: 0, height: 0 };
      const isWhole = !isScaled || sizes.get(key) === null;
      places.push({ key, put });
      sizes.set(
        key,
        isWhole
          ? null
          : { width: Math.max(known.width, step(width * scale)), height: Math.max(known.height, step(height * scale)) },
      );
    }
  });
  return { sizes, places };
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
function embedPicture(address: string, size: NeededSize = null): Promise<string> {
  const key = `${address} ${changesOf(address)} ${size?.width}x${size?.height}`;
  const read = async () => {
    const picture = await readBlob(address);
    // A page also shows files that are cut off, which can't be made smaller.
    return toDataAddress(await shrink(picture, size).catch(() => picture));
  };
  const copy = copies.get(key) ?? read();
  // The latest used is the last to go.
  copies.delete(key);
  copies.set(key, copy);
  copy.catch(() => copies.delete(key));
  if (copies.size > mostCopies) copies.delete(copies.keys().next().value!);
  return copy;
}

/** A host that lets its pictures be seen, but not read. */
function asRefusal(failure: unknown, address: string): never {
  throw failure instanceof TypeError
    ? new Error(`The host of a picture doesn't let it be captured: ${address}`)
    : failure;
}

interface ReadPicture {
  address: string;
  picture: Promise<HTMLImageElement>;
}

const readPictures = new WeakMap<HTMLImageElement, ReadPicture>();

/** The picture that an element shows, such that a canvas with it can be read: another host's is fetched once more. */
export function readablePicture(image: HTMLImageElement): HTMLImageElement | Promise<HTMLImageElement> {
  const address = image.currentSrc;
  if (new URL(address).origin === window.location.origin || /^(data|blob):/.test(address)) return image;
  const known = readPictures.get(image);
  if (known?.address === address) return known.picture;
  const read = async () =>
    withAddress(await readBlob(address).catch((failure) => asRefusal(failure, address)), showImage);
  const picture = read();
  readPictures.set(image, { address, picture });
  picture.catch(() => readPictures.delete(image));
  return picture;
}

const noPicture = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/**
 * Puts marks into the copy of a view where its parts `shown` have pictures, and answers the pictures
 * themselves by the numbers of the marks.
 */
export async function embedPictures(
  view: Element,
  copy: Element,
  shown: Element[],
  pixelsPerPoint: number,
): Promise<string[]> {
  const { sizes, places } = findPictures(view, copy, shown, pixelsPerPoint);
  const addresses = [...sizes.keys()];
  const pictures = await Promise.all(
    addresses.map((address) =>
      embedPicture(address, sizes.get(address)).catch((failure) => {
        // What the server doesn't have is not to be seen on the page either.
        return failure instanceof TypeError ? asRefusal(failure, address) : noPicture;
      }),
    ),
  );
  // Only now, since this may add elements: until then the copy has those of the view.
  for (const { key, put } of places) put(`data:,picture${addresses.indexOf(key)};`);
  return pictures;
}
