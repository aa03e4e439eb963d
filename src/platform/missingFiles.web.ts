/**
 * A browser asks once for a picture or a font. Those that the line kept back are asked for again here, after ever
 * longer pauses and as soon as there is a network, wherever they are shown.
 */
import ImageLoader from 'react-native-web/dist/modules/ImageLoader';

/** In seconds. What hasn't come by the end isn't there. */
const pauses = [1, 2, 4, 8, 16, 30, 30, 30];

/** `tries`: how often it was asked for again. */
export function later(tries: number, ask: () => void): void {
  if (tries >= pauses.length) return;
  const run = () => {
    clearTimeout(timer);
    removeEventListener('online', run);
    ask();
  };
  const timer = setTimeout(run, 1000 * pauses[tries]);
  addEventListener('online', run);
}

// ------------------------------------------------------------ pictures

const tries = new WeakMap<HTMLImageElement, { address: string; count: number }>();

/** `isWanted`: whether anybody still waits for the picture. */
function askAgain(image: HTMLImageElement, isWanted: () => boolean) {
  const address = image.src;
  if (!/^https?:/.test(address)) return;
  const last = tries.get(image);
  const count = last?.address === address ? last.count + 1 : 0;
  tries.set(image, { address, count });
  later(count, () => {
    if (image.src === address && image.naturalWidth === 0 && isWanted()) image.src = address;
  });
}

const nothing = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';
const style = document.createElement('style');
style.textContent = `img[data-missing] { content: url(${nothing}); }`;
document.head.append(style);

function follow({ type, target }: Event) {
  if (!(target instanceof HTMLImageElement)) return;
  // In place of the browser's mark of a broken picture.
  target.toggleAttribute('data-missing', type === 'error');
  if (type === 'error') askAgain(target, () => target.isConnected);
}
for (const type of ['load', 'error']) document.addEventListener(type, follow, true);

/** The library's image views load their pictures outside the page. They let go of one by taking its listeners away. */
const { load } = ImageLoader;
ImageLoader.load = (address, onLoad, onError) =>
  load(address, onLoad, (failure) => {
    onError(failure);
    const image = failure.target as HTMLImageElement;
    askAgain(image, () => image.onload !== null);
  });

// ------------------------------------------------------------ fonts

const fontTries = new Map<string, number>();

const familyOf = ({ style }: CSSFontFaceRule) => style.getPropertyValue('font-family').replace(/["']/g, '');

/** A font that has failed is only asked for again by a new rule. */
function renewRule(family: string): void {
  for (const { cssRules, ownerNode } of Array.from(document.styleSheets)) {
    const at = Array.from(cssRules).findIndex((rule) => rule instanceof CSSFontFaceRule && familyOf(rule) === family);
    const { sheet } = (ownerNode ?? {}) as HTMLStyleElement;
    if (at < 0 || !sheet) continue;
    const text = cssRules[at].cssText;
    sheet.deleteRule(at);
    sheet.insertRule(text, at);
  }
}

document.fonts.addEventListener('loadingerror', ({ fontfaces }) => {
  for (const family of new Set(fontfaces.map((font) => font.family.replace(/["']/g, '')))) {
    const count = fontTries.get(family) ?? 0;
    fontTries.set(family, count + 1);
    later(count, () => renewRule(family));
  }
});
