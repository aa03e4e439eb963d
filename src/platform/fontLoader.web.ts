import type { FontLoader } from './contracts';

const families = new Map<string, string>();

/** A family that any style can name, and that can't take the place of the app's own or the system's. */
const familyOf = (name: string) => `font-${name.replace(/[^\p{L}\p{N}]+/gu, '-')}`;

/**
 * The font gets a style sheet, where `capture` finds the file behind a family. It is one of its own: browsers load
 * all fonts anew when a sheet with fonts changes, and meanwhile the app's icons are empty boxes.
 */
async function load(family: string, path: string) {
  const sheet = document.createElement('style');
  sheet.textContent = `@font-face { font-family: "${family}"; src: url("${encodeURI(path)}"); }`;
  document.head.append(sheet);
  try {
    await document.fonts.load(`16px "${family}"`);
  } catch {
    sheet.remove();
    throw new Error(`No readable font: ${path}`);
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
