import type { FontLoader } from './contracts';
import { serveFiles } from './fileServer';

const families = new Map<string, string>();

/** Returns a font family that is valid in any style, and that can't replace a font of the app or the system. */
const familyOf = (name: string) => `font-${name.replace(/[^\p{L}\p{N}]+/gu, '-')}`;

/**
 * Loads a font by means of a style sheet, in which `capture` finds the file of a font family. Each font has a style
 * sheet of its own, because browsers reload all fonts of a style sheet when it changes, and the app's icons are empty
 * boxes in the meantime.
 */
async function load(family: string, path: string) {
  await serveFiles();
  const sheet = document.createElement('style');
  sheet.textContent = `@font-face { font-family: "${family}"; src: url("${encodeURI(path)}"); }`;
  document.head.append(sheet);
  try {
    await document.fonts.load(`16px "${family}"`);
  } catch {
    sheet.remove();
    throw new Error(`The font could not be read: ${path}`);
  }
}

export const fontLoader: FontLoader = {
  async register(name, path) {
    const family = families.get(name) ?? familyOf(name);
    if (!families.has(name)) await load(family, path);
    families.set(name, family);
    return family;
  },
};
