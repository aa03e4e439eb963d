import type { FontLoader } from './contracts';

const families = new Map<string, string>();

/** A family that any style can name, and that can't take the place of the app's own or the system's. */
const familyOf = (name: string) => `font-${name.replace(/[^\p{L}\p{N}]+/gu, '-')}`;

const sheet = document.createElement('style');

/** The font gets a rule in a style sheet: there `capture` finds the file behind a family. */
async function load(family: string, path: string) {
  if (!sheet.isConnected) document.head.append(sheet);
  const rules = sheet.sheet!;
  const at = rules.insertRule(`@font-face { font-family: "${family}"; src: url("${encodeURI(path)}"); }`, rules.cssRules.length);
  const rule = rules.cssRules[at];
  try {
    await document.fonts.load(`16px "${family}"`);
  } catch {
    rules.deleteRule(Array.from(rules.cssRules).indexOf(rule));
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
