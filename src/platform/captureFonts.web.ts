/**
 * Embeds the fonts of a captured view in the SVG picture made from it, because an SVG picture can't use the fonts of
 * the page.
 */
import { changesOf, readBlob, toDataAddress } from './fileStore.web';
import { subsetFont } from './subsetFont.web';

const plainFamily = (family: string) => family.replace(/["']/g, '').trim().toLowerCase();

function* flatten(rules: CSSRuleList): Generator<CSSRule> {
  for (const rule of Array.from(rules)) {
    if (rule instanceof CSSStyleRule || !(rule instanceof CSSGroupingRule)) yield rule;
    else if (!(rule instanceof CSSMediaRule) || window.matchMedia(rule.media.mediaText).matches)
      yield* flatten(rule.cssRules);
  }
}

/** Yields those rules of the page's style sheets that currently apply. */
export function* pageRules(): Generator<CSSRule> {
  for (const sheet of Array.from(document.styleSheets)) {
    let rules;
    try {
      rules = sheet.cssRules;
    } catch {
      // Scripts can't read the style sheets of other hosts.
      continue;
    }
    yield* flatten(rules);
  }
}

interface Subset {
  characters: Set<string>;
  address: Promise<string>;
}

/** The latest subset of each font file. Most captures contain no characters that the previous one lacked. */
const subsets = new Map<string, Subset>();

async function cutDown(file: string, characters: Set<string>) {
  const font = await readBlob(file);
  const subset = await subsetFont(new Uint8Array(await font.arrayBuffer()), characters).catch(() => font);
  return toDataAddress(subset instanceof Blob ? subset : new Blob([subset]));
}

function subsetOf(file: string, characters: Set<string>): Promise<string> {
  const key = `${file} ${changesOf(file)}`;
  const known = subsets.get(key);
  const missing = known ? [...characters].filter((character) => !known.characters.has(character)) : [];
  if (known && missing.length === 0) return known.address;

  const all = new Set([...(known?.characters ?? []), ...characters]);
  const address = cutDown(file, all);
  subsets.set(key, { characters: all, address });
  address.catch(() => subsets.delete(key));
  return address;
}

async function embed(rule: CSSFontFaceRule, characters: Set<string>): Promise<string> {
  const file = /url\("?([^")]+)"?\)/.exec(rule.style.getPropertyValue('src'))?.[1];
  // The font is installed on the device and needs no embedding.
  if (!file) return rule.cssText;
  const font = await subsetOf(new URL(file, rule.parentStyleSheet?.href ?? document.baseURI).href, characters).catch(
    (failure) => {
      if (failure instanceof TypeError) throw new Error(`A font can't be read: ${file}`);
      // Leaves out a font that the server doesn't have, because the page doesn't show it either.
      return null;
    },
  );
  if (!font) return '';
  const descriptors = Array.from(rule.style)
    .filter((name) => name !== 'src')
    .map((name) => `${name}: ${rule.style.getPropertyValue(name)};`);
  return `@font-face { ${descriptors.join(' ')} src: url("${font}"); }`;
}

/**
 * The printable ASCII characters and "…", which ends truncated text. All subsets contain them, so that a changed number
 * doesn't need a new subset.
 */
const usual = Array.from({ length: 95 }, (_, at) => String.fromCharCode(32 + at)).concat('…');

/** Returns the characters of texts and text fields, by font family. */
function charactersOf(views: Element[]): Map<string, Set<string>> {
  const families = new Map<string, Set<string>>();
  const add = (element: Element, text: string) => {
    for (const family of getComputedStyle(element).fontFamily.split(',').map(plainFamily)) {
      families.set(family, new Set([...(families.get(family) ?? []), ...text]));
    }
  };
  for (const view of views) {
    const texts = document.createTreeWalker(view, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) add(texts.currentNode.parentElement!, texts.currentNode.nodeValue!);
    const fields = view.querySelectorAll<HTMLInputElement>('input, textarea');
    fields.forEach((field) => add(field, field.value + field.placeholder));
  }
  return families;
}

/** Returns the `@font-face` rules for the fonts that some views use, with the font files embedded. */
export async function embedFonts(views: Element[]): Promise<string> {
  const families = charactersOf(views);
  const rules = [...pageRules()].flatMap((rule) => {
    if (!(rule instanceof CSSFontFaceRule)) return [];
    const characters = families.get(plainFamily(rule.style.getPropertyValue('font-family')));
    return characters ? [embed(rule, new Set([...usual, ...characters]))] : [];
  });
  return (await Promise.all(rules)).join('\n');
}
