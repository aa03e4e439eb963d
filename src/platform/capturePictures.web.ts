/**
 * Embeds the pictures of a captured view in the SVG picture made from it. They are made no larger than they are shown,
 * and cached for the next capture.
 */
import type { PictureSize } from './contracts';
import { showImage, withAddress } from './drawPicture.web';
import { changesOf, readBlob, toDataAddress } from './fileStore.web';

const absolute = (address: string) => new URL(address, document.baseURI).href;

/**
 * Rounds a length up to one of a few steps, so that a picture needs no new copy each time the user resizes it a little.
 */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(4 * Math.log2(Math.max(length, 16))) / 4));

/** A place where an element shows a picture, as its background or its content. */
interface Place {
  address: string;
  /** Whether the picture is scaled to the size of the element. */
  isScaled: boolean;
  /** Changes the address of the picture in the copy of the element. */
  put(address: string): void;
}

const fits: Record<string, string> = { cover: 'cover', contain: 'contain', '100% 100%': 'fill' };

/**
 * Safari leaves large pictures out of a drawing while it decodes them, unless the `decoding` attribute of their `img`
 * elements is "sync".
 */
const decodeAtOnce = (image: Element) => image.setAttribute('decoding', 'sync');

/** Creates an `img` element that replaces a background picture. */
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

/** The size in which a picture is needed, in pixels. Null stands for the picture's original size. */
type NeededSize = PictureSize | null;

interface FoundPictures {
  /** The largest size in which the capture shows each picture, by the picture's address. */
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

/** Scales a picture down so that it just covers the needed size. */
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

/** Returns the picture as a data URL. */
function embedPicture(address: string, size: NeededSize = null): Promise<string> {
  const key = `${address} ${changesOf(address)} ${size?.width}x${size?.height}`;
  const read = async () => {
    const picture = await readBlob(address);
    // Browsers also show truncated files, but can't scale them down.
    return toDataAddress(await shrink(picture, size).catch(() => picture));
  };
  const copy = copies.get(key) ?? read();
  // Moves the cached copy to the end of the map, because the first entry is deleted when there are too many.
  copies.delete(key);
  copies.set(key, copy);
  copy.catch(() => copies.delete(key));
  if (copies.size > mostCopies) copies.delete(copies.keys().next().value!);
  return copy;
}

/**
 * Throws an explanation if the host of a picture lets browsers show the picture but doesn't let scripts read it (CORS).
 * `fetch` then fails with a `TypeError`.
 */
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

/**
 * Returns the picture of an element in a form that can be drawn without making the canvas unreadable. A picture of
 * another host has to be downloaded again for this.
 */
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
 * Replaces the pictures of the elements `shown` in a copy of a view by numbered placeholders. Returns the pictures
 * themselves as data URLs, in the order of these numbers.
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
        // Leaves out a picture that the server doesn't have, because the page doesn't show it either.
        return failure instanceof TypeError ? asRefusal(failure, address) : noPicture;
      }),
    ),
  );
  // Inserts the placeholders last, because `put` may add elements. Until then, the copy must have the same elements as
  // the view.
  for (const { key, put } of places) put(`data:,picture${addresses.indexOf(key)};`);
  return pictures;
}
