/**
 * Converts a view to an SVG picture that contains everything it needs: a copy of its elements with their styles,
 * pictures and fonts.
 */
import { isUnseen } from './captureDrawing.web';
import { embedFonts, pageRules } from './captureFonts.web';
import { embedPictures } from './capturePictures.web';
import type { PictureSize } from './contracts';

export const isChromium = /Chrom(e|ium)\//.test(navigator.userAgent);

/** The CSS properties that a view inherits from its ancestors. */
const inherited = [
  'color',
  'direction',
  'font',
  'letter-spacing',
  'line-height',
  'text-align',
  'visibility',
  'white-space',
];

/** Copies the text that the user has typed into text fields, which `cloneNode` leaves out. */
function fillFields(view: Element, copy: Element) {
  const copies = copy.querySelectorAll<HTMLElement>('input, textarea');
  view.querySelectorAll<HTMLInputElement>('input, textarea').forEach((field, at) => {
    if (copies[at] instanceof HTMLTextAreaElement) copies[at].textContent = field.value;
    else copies[at].setAttribute('value', field.value);
    // Copies the text colour, because a browser's default colour depends on the page and would be different in the SVG
    // picture.
    copies[at].style.color = getComputedStyle(field).color;
  });
}

/** Removes invisible elements from the copy. Elements that aren't `shown` are emptied but keep their size. */
function keepShown(view: Element, copy: Element, shown: Element[]) {
  const copies = Array.from(copy.querySelectorAll<HTMLElement>('*'));
  view.querySelectorAll('*').forEach((element, at) => {
    const style = getComputedStyle(element);
    if (isUnseen(element, style)) copies[at].remove();
    else if (!shown.some((each) => each.contains(element) || element.contains(each))) {
      copies[at].replaceChildren();
      copies[at].removeAttribute('src');
      Object.assign(copies[at].style, { width: style.width, height: style.height });
    } else if (shown.includes(element)) copies[at].style.visibility = 'visible';
  });
}

/**
 * CSS properties that only concern touch and mouse. They change when the user selects a view, but don't change the
 * picture.
 */
const unseen = new Set(['cursor', 'pointer-events', 'touch-action', 'user-select', '-webkit-user-select']);

/**
 * The classes in the selector of each CSS rule. They are cached, because browsers create the text of a selector again
 * each time that it is read.
 */
const knownClasses = new WeakMap<CSSStyleRule, string[]>();

function classesIn(rule: CSSStyleRule): string[] {
  const classes = knownClasses.get(rule) ?? (rule.selectorText.match(/\.[\w-]+/g) ?? []).map((name) => name.slice(1));
  knownClasses.set(rule, classes);
  return classes;
}

/**
 * Returns those CSS rules of the page whose classes occur in the copy, and removes classes without a rule from the
 * copy.
 */
function styleRules(copy: Element): string {
  const elements = [copy, ...Array.from(copy.querySelectorAll('*'))];
  const classes = new Set(elements.flatMap((element) => Array.from(element.classList)));
  const rules = [...pageRules()].filter(
    (rule) =>
      rule instanceof CSSStyleRule &&
      classesIn(rule).every((name) => classes.has(name)) &&
      Array.from(rule.style).some((name) => !unseen.has(name)),
  ) as CSSStyleRule[];
  const ruled = new Set(rules.flatMap(classesIn));
  for (const element of elements) {
    const kept = Array.from(element.classList).filter((name) => ruled.has(name));
    if (kept.length > 0) element.setAttribute('class', kept.join(' '));
    else element.removeAttribute('class');
  }
  return rules.map(({ cssText }) => cssText).join('\n');
}

/** Characters that XML doesn't allow: control characters and unpaired surrogates. */
const notInXml = /[\0-\x08\v\f\x0e-\x1f\ud800-\udfff\ufffe\uffff]/gu;

/**
 * Returns the address of an SVG picture in which only the elements `shown` are visible, at their positions in the view.
 * `own` is the size of the view in points, `size` that of the picture in pixels.
 */
export async function describeView(
  view: HTMLElement,
  shown: Element[],
  own: PictureSize,
  size: PictureSize,
): Promise<string> {
  const copy = view.cloneNode(true) as HTMLElement;
  fillFields(view, copy);
  const embedded = Promise.all([embedFonts(shown), embedPictures(view, copy, shown, size.width / own.width)]);
  keepShown(view, copy, shown);
  if (!shown.includes(view)) copy.style.visibility = 'hidden';

  // A view with a transform is captured upright and in its original size, as on phones.
  Object.assign(copy.style, {
    position: 'relative',
    inset: '0',
    margin: '0',
    transform: 'none',
    boxSizing: 'border-box',
  });
  Object.assign(copy.style, { width: `${own.width}px`, height: `${own.height}px` });
  const frame = document.createElement('div');
  // The language determines which fallback font the browser uses for characters that are missing in a text's own font.
  frame.lang = document.documentElement.lang;
  const around = getComputedStyle(view);
  for (const name of inherited) frame.style.setProperty(name, around.getPropertyValue(name));
  // With `zoom`, Chromium aligns edges and text to the same pixels as on the screen. Other browsers need a transform.
  const [right, down] = [size.width / own.width, size.height / own.height];
  const zoom = isChromium ? right : 1;
  Object.assign(frame.style, { width: `${own.width}px`, height: `${own.height}px`, transformOrigin: '0 0', zoom });
  frame.style.transform = `scale(${right / zoom}, ${down / zoom})`;
  const [fonts, pictures] = await embedded;
  const style = document.createElement('style');
  style.textContent = `${styleRules(copy)}\n${fonts}`;
  frame.append(style, copy);

  const svg = `
    <svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}"
      viewBox="0 0 ${size.width} ${size.height}" preserveAspectRatio="none">
      <foreignObject width="100%" height="100%">${new XMLSerializer().serializeToString(frame)}</foreignObject>
    </svg>`;
  const text = encodeURIComponent(svg.replace(notInXml, ''));
  // The pictures replace their placeholders last, because they are long and need no URL encoding.
  return `data:image/svg+xml;charset=utf-8,${text.replace(/data%3A%2Cpicture(\d+)%3B/g, (_, at) => pictures[at])}`;
}
