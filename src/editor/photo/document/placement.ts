/** Size and place of components that are added to a picture. */
import type { SentenceRecord } from '@/api/sentences';
import { charactersOf } from '@/services/characters';

import type { ComponentRecord, Kind, PictureRecord, Size, Style } from '../../component';
import { textSize } from '../kinds/artText/artText';
import { ArtTextFactory, type ArtTextRecord, type ArtTextStyle, softShadow } from '../kinds/artText/record';
import { ImageComponentFactory, type ImageRecord } from '../kinds/image/record';
import { kinds } from '../kinds/kinds';
import { centreShift } from '../../layout/boxGeometry';
import { authorLine } from './photoDocument';
import type { DocumentComponent, PhotoDocument } from './types';

/** How large a document is shown. */
export interface Sharpness {
  pixelRatio: number;
  /** The canvas's scale, by which the drawing in points is scaled to the screen. */
  scale: number;
}

/** Points on the screen at which new texts are written. */
const newTextSize = 28;

/** The height of a line of text, in letters. */
const lineHeight = 1.4;

/** What a component takes up, as far as its record tells. */
function sizeOf({ style, containerStyle, data }: DocumentComponent): Size {
  const lines = String(data?.text ?? '').split('\n').length;
  const { width = 0, height = lineHeight * (style.fontSize ?? 0) * lines } = { ...style, ...containerStyle };
  return { width, height };
}

/** The middle of the canvas, or the next place below it, or above, that no other component has for its middle. */
function freeMiddle(canvas: PhotoDocument, { width, height }: Size) {
  const [x, middle] = [(canvas.width - width) / 2, (canvas.height - height) / 2];
  const isTaken = (y: number) =>
    canvas.components.some((component) => {
      if (!component?.position || component.isDefault) return false;
      const { position } = component;
      const size = sizeOf(component);
      const aside = position.x + size.width / 2 - canvas.width / 2;
      const below = position.y + size.height / 2 - (y + height / 2);
      return Math.abs(aside) < width / 4 && Math.abs(below) < step / 2;
    });
  const step = Math.min(height, canvas.height / 4);
  const places = [0, 1, 2, 3, 4, -1, -2, -3, -4].map((steps) => middle + steps * step);
  const free = places.find((y) => y >= 0 && y + height <= canvas.height && !isTaken(y));
  return { x, y: free ?? middle };
}

const lengthOf = (text: string) => charactersOf(text).length;

/** The number of lines and the length of the longest, in characters. */
export function getSentenceMaxLength(text: string): [lines: number, longest: number] {
  const lines = text.split('\n');
  return [lines.length, Math.max(...lines.map(lengthOf))];
}

/** A component without a place gets one in the middle, and a size that suits the canvas. */
export function placeComponent(
  component: DocumentComponent,
  canvas: PhotoDocument,
  { pixelRatio, scale }: Sharpness,
): DocumentComponent {
  const { viewbox, position } = component;
  if (position) return component;

  if (viewbox) {
    const width = 0.3 * canvas.width;
    const size = { width, height: (width * viewbox.height) / viewbox.width };
    const kind = kinds[component.type] as Kind<ComponentRecord> | undefined;
    const fit = kind?.fit ?? enlarge;
    return { ...(fit(component, size, pixelRatio / scale) as DocumentComponent), position: freeMiddle(canvas, size) };
  }

  if (component.type !== 'text' && component.type !== 'art-text') return component;
  const { data, style } = component;
  const fontSize = (newTextSize * pixelRatio) / scale;
  const lines = String(data.text ?? '').split('\n');
  const width = lengthOf(lines[0]) * fontSize * 1.5;
  const height = lineHeight * fontSize * lines.length;
  const isUpright = String(style.textAlign).startsWith('vertical');
  return {
    ...component,
    position: freeMiddle(canvas, isUpright ? { width: height, height: width } : { width, height }),
    style: { ...softShadow, ...style, fontSize, width },
  } as DocumentComponent;
}

/** What becomes of a new component unless its kind says otherwise. */
function enlarge(component: ComponentRecord, size: Size, density: number): ComponentRecord {
  const { style, textStyle } = component;
  const enlargeText = (given: Style) => (given.fontSize ? { ...given, fontSize: given.fontSize * density } : given);
  return {
    ...component,
    style: enlargeText({ ...style, ...size }),
    ...(textStyle && { textStyle: enlargeText(textStyle) }),
  };
}

/** A picture half as wide as the canvas. */
export function pictureOnCanvas({ uri, width, height }: PictureRecord, canvas: PhotoDocument): ImageRecord {
  const style = { width: 0.5 * canvas.width, height: (0.5 * canvas.width * height) / width };
  return ImageComponentFactory.create({
    name: 'image',
    uri,
    viewbox: { width, height },
    position: freeMiddle(canvas, style),
    style,
    canChangeColor: false,
  });
}

/** Place and size of a component whose picture has been cut: as large as before, about the same middle. */
export function boxAround({ position, style, viewbox }: ImageRecord, { width, height }: Size): Partial<ImageRecord> {
  const ratio = width / height;
  // Only its colours have changed.
  if (viewbox && Math.abs(ratio / (viewbox.width / viewbox.height) - 1) < 0.01) return {};
  const side = Math.sqrt(style.width * style.height);
  const size = { width: side * Math.sqrt(ratio), height: side / Math.sqrt(ratio) };
  const shift = centreShift(style, size);
  return {
    style: { ...style, ...size },
    ...(position && { position: { ...position, x: position.x + shift.x, y: position.y + shift.y } }),
  };
}

/** The texts of a sentence: its words and, when they are known, author and source below. Long ones are `smaller`. */
export function sentenceOnCanvas(sentence: SentenceRecord, canvas: PhotoDocument, sharpness: Sharpness, smaller = 1): ArtTextRecord[] {
  const fontSize = (smaller * newTextSize * sharpness.pixelRatio) / sharpness.scale;
  const room = canvas.width - 20;
  const { content = '' } = sentence;
  // Lines that are longer than the canvas is wide are wrapped.
  const isWrapped = (getSentenceMaxLength(content)[1] + 1.2) * fontSize > room;
  const texts = [textAt('content', content, { fontSize, ...(isWrapped && { width: room }) })];

  const byline = authorLine('——', sentence);
  // In one line, however long the title is.
  if (byline) texts.push(textAt('author', byline, { fontSize: Math.min(0.8 * fontSize, room / (lengthOf(byline) + 1.2)) }));

  const sizes = texts.map(textSize);
  const height = sizes.reduce((sum, size) => sum + size.height, 0);
  if (height > canvas.height && smaller > 0.2) return sentenceOnCanvas(sentence, canvas, sharpness, 0.9 * smaller);
  const { y } = freeMiddle(canvas, { width: sizes[0].width, height });
  return texts.map((text, at) => ({
    ...text,
    position: { x: (canvas.width - sizes[at].width) / 2, y: at === 0 ? y : y + sizes[0].height },
  }));
}

function textAt(name: string, text: string, style: Partial<ArtTextStyle>): ArtTextRecord {
  const component = ArtTextFactory.create({ name });
  return {
    ...component,
    data: { ...component.data, text },
    style: { ...component.style, ...softShadow, textAlign: 'left', ...style },
  };
}
