/** A view as an SVG picture that holds all it needs: a copy of its elements with their styles, pictures and fonts. */
import { isUnseen } from './captureDrawing.web';
import { embedFonts, pageRules } from './captureFonts.web';
import { embedPictures } from './capturePictures.web';
import type { PictureSize } from './contracts';

export const isChromium = /Chrom(e|ium)\//.test(navigator.userAgent);

/** What a view takes over from the views around it. */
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

/** Copies lack what was typed. */
function fillFields(view: Element, copy: Element) {
  const copies = copy.querySelectorAll<HTMLElement>('input, textarea');
  view.querySelectorAll<HTMLInputElement>('input, textarea').forEach((field, at) => {
    if (copies[at] instanceof HTMLTextAreaElement) copies[at].textContent = field.value;
    else copies[at].setAttribute('value', field.value);
    // The browser's own colours follow the page.
    copies[at].style.color = getComputedStyle(field).color;
  });
}

/** Takes out of the copy what isn't seen, and leaves only the room of what isn't shown. */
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

/** What only matters to fingers and the mouse. It changes when a view is selected, the picture doesn't. */
const unseen = new Set(['cursor', 'pointer-events', 'touch-action', 'user-select', '-webkit-user-select']);

/** Kept: browsers write selectors anew each time that they are asked. */
const knownClasses = new WeakMap<CSSStyleRule, string[]>();

function classesIn(rule: CSSStyleRule): string[] {
  const classes = knownClasses.get(rule) ?? (rule.selectorText.match(/\.[\w-]+/g) ?? []).map((name) => name.slice(1));
  knownClasses.set(rule, classes);
  return classes;
}

/** The page's rules for classes that the copy has. Classes without a rule are taken from it. */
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

/** What XML can't hold: control characters and halves of characters. */
const notInXml = /[\0-\x08\v\f\x0e-\x1f\ud800-\udfff\ufffe\uffff]/gu;

/**
 * Answers the address of the picture, on which only the parts `shown` are seen, each in its place. `own` is
 * the view's size in points, `size` the picture's in pixels.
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

  // A view under a transform is captured in its own size and upright, as phones do it.
  Object.assign(copy.style, {
    position: 'relative',
    inset: '0',
    margin: '0',
    transform: 'none',
    boxSizing: 'border-box',
  });
  Object.assign(copy.style, { width: `${own.width}px`, height: `${own.height}px` });
  const frame = document.createElement('div');
  // It decides on the fonts for characters that a text's own font lacks.
  frame.lang = document.documentElement.lang;
  const around = getComputedStyle(view);
  for (const name of inherited) frame.style.setProperty(name, around.getPropertyValue(name));
  // Enlarged as the screen enlarges pages, edges and letters lie between the same pixels as there. Others only know transforms.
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
  // The pictures come in last, in place of their marks: they are long, and need no escapes.
  return `data:image/svg+xml;charset=utf-8,${text.replace(/data%3A%2Cpicture(\d+)%3B/g, (_, at) => pictures[at])}`;
}
