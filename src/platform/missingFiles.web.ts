/**
 * Retries pictures and fonts that failed to load because of the network, wherever they are shown. Browsers request each
 * file only once. The attempts follow at increasing intervals, and immediately when the network is back.
 */
import ImageLoader from 'react-native-web/dist/modules/ImageLoader';

import { serveFiles } from './fileServer';
import { isLocal } from './fileStore.web';
import { later } from './later';

// ------------------------------------------------------------ pictures

const tries = new WeakMap<HTMLImageElement, { address: string; count: number }>();

/** Requests a picture again that failed to load. `isWanted` returns whether the picture is still needed. */
function askAgain(image: HTMLImageElement, isWanted: (image: HTMLImageElement) => boolean) {
  const address = image.src;
  if (!/^https?:/.test(address)) return;
  const last = tries.get(image);
  const count = last?.address === address ? last.count + 1 : 0;
  tries.set(image, { address, count });
  // A picture that its host doesn't have waits for a change of the network. If it has been removed from the page
  // meanwhile, its element must not stay in memory.
  const reference = new WeakRef(image);
  const ask = () => {
    const failed = reference.deref();
    if (failed?.src === address && failed.naturalWidth === 0 && isWanted(failed)) failed.src = address;
  };
  later(count, async () => {
    // Safari can delete the service worker that serves the stored files without deleting these files.
    if (isLocal(address)) await serveFiles();
    ask();
  });
  // On a slow network, `serveFiles` stops waiting before the service worker has loaded.
  if (isLocal(address)) navigator.serviceWorker?.addEventListener('controllerchange', ask, { once: true });
}

const nothing = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';
const style = document.createElement('style');
style.textContent = `img[data-missing] { content: url(${nothing}); }`;
document.head.append(style);

function follow({ type, target }: Event) {
  if (!(target instanceof HTMLImageElement)) return;
  // Shows an empty picture instead of the browser's icon for a broken one.
  target.toggleAttribute('data-missing', type === 'error');
  if (type === 'error') askAgain(target, ({ isConnected }) => isConnected);
}
for (const type of ['load', 'error']) document.addEventListener(type, follow, true);

/**
 * The image views of react-native-web load their pictures with image elements outside the page. To cancel a picture,
 * they remove the listeners of its element.
 */
const { load } = ImageLoader;
ImageLoader.load = (address, onLoad, onError) =>
  load(address, onLoad, (failure) => {
    onError(failure);
    askAgain(failure.target as HTMLImageElement, ({ onload }) => onload !== null);
  });

// ------------------------------------------------------------ fonts

const fontTries = new Map<string, number>();

const familyOf = ({ style }: CSSFontFaceRule) => style.getPropertyValue('font-family').replace(/["']/g, '');

/** Replaces the `@font-face` rule of a font, because browsers never request a failed font again for the same rule. */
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
