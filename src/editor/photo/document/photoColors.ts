/** Gives plain boxes the main colours of the user's photo, such as the boxes of a colour card. */
import type { Dots } from '@/platform/pictureShades.types';

import { defaultPicture } from './documentEdits';
import type { DocumentComponent, PhotoDocument } from './types';

/**
 * Red, green and blue, followed by lightness, redness and yellowness, which `distance` compares. Hues have more weight
 * than lightness, so that a small red leaf counts as a colour of its own.
 */
type Color = number[];

const colorOf = (red: number, green: number, blue: number): Color => [
  ...[red, green, blue],
  ...[0.3 * red + 0.6 * green + 0.1 * blue, 1.5 * (red - green), 0.75 * (red + green) - 1.5 * blue],
];

const distance = (one: Color, other: Color) => [3, 4, 5].reduce((sum, at) => sum + (one[at] - other[at]) ** 2, 0);

const mean = (colors: Color[]): Color =>
  colors[0].map((_, at) => colors.reduce((sum, color) => sum + color[at], 0) / colors.length);

const written = (color: Color) =>
  `#${color
    .slice(0, 3)
    .map((part) => Math.round(part).toString(16).padStart(2, '0'))
    .join('')}`;

/** The main colours of a picture (k-means), the darkest first. */
export function mainColors({ pixels, channels }: Dots, count: number): string[] {
  const [green, blue] = channels < 3 ? [0, 0] : [1, 2];
  const dots = Array.from({ length: pixels.length / channels }, (_, dot) => {
    const at = dot * channels;
    return colorOf(pixels[at], pixels[at + green], pixels[at + blue]);
  });

  let colors = [mean(dots)];
  while (colors.length < count) {
    const apart = dots.map((dot) => Math.min(...colors.map((color) => distance(dot, color))));
    colors.push(dots[apart.indexOf(Math.max(...apart))]);
  }
  for (let round = 0; round < 8; round++) {
    const groups: Color[][] = colors.map(() => []);
    for (const dot of dots) {
      const apart = colors.map((color) => distance(dot, color));
      groups[apart.indexOf(Math.min(...apart))].push(dot);
    }
    colors = colors.map((color, at) => (groups[at].length > 0 ? mean(groups[at]) : color));
  }
  return colors.sort((one, other) => one[3] - other[3]).map(written);
}

type Box = Extract<DocumentComponent, { type: 'view' }>;

const showsPhotoColor = (component: DocumentComponent | null): component is Box =>
  component?.type === 'view' && component.data.isPhotoColor === true;

/**
 * Updates the boxes that show colours of the photo. Returns the same document if no colour changes or the photo hasn't
 * been loaded.
 */
export function withPhotoColors(document: PhotoDocument, known: ReadonlyMap<string, Dots>): PhotoDocument {
  const boxes = document.components.filter(showsPhotoColor);
  const dots = known.get(defaultPicture(document)?.data.uri ?? '');
  if (boxes.length === 0 || !dots) return document;
  const colors = mainColors(dots, boxes.length);
  if (boxes.every(({ style }, index) => style.backgroundColor === colors[index])) return document;
  const components = document.components.map((component) => {
    if (!showsPhotoColor(component)) return component;
    return { ...component, style: { ...component.style, backgroundColor: colors[boxes.indexOf(component)] } };
  });
  return { ...document, components };
}
