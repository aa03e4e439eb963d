/** Chooses the size and position of new components. */
import type { SentenceRecord } from '@/api/sentences';
import { charactersOf } from '@/services/characters';

import type { ComponentRecord, PictureRecord, Size, Style } from '../../component';
import { centreShift } from '../../layout/boxGeometry';
import { enlarged, isVertical, textSize } from '../kinds/artText/artText';
import { createArtText, type ArtTextRecord, type ArtTextStyle, softShadow } from '../kinds/artText/record';
import { createImage, type ImageRecord } from '../kinds/image/record';
import { kindOf } from '../kinds/kinds';
import { bylineOf, signedBy } from './authorLines';
import { sizeOf } from './boxes';
import { findPlace, freePlace } from './freePlace';
import type { DocumentComponent, PhotoDocument } from './types';

/** The scale at which a document is displayed. */
export interface Sharpness {
  pixelRatio: number;
  /** The factor by which the canvas, which is laid out in points, is scaled to fit the screen. */
  scale: number;
}

/** The font size of new texts as it appears on the screen, in points. */
const newTextSize = 28;

/** The minimum height of a canvas that has space for three lines of text, in font sizes. */
const lowest = 5;

const lengthOf = (text: string) => charactersOf(text).length;

/** Gives a component without a position a free place near the centre, and a size that suits the canvas. */
export function placeComponent(
  component: DocumentComponent,
  canvas: PhotoDocument,
  { pixelRatio, scale }: Sharpness,
): DocumentComponent {
  const { viewbox, position } = component;
  if (position) return component;

  if (viewbox) {
    const ratio = viewbox.width / viewbox.height;
    // A new component is 30 % as wide as the canvas, or less if it would be too high for a panorama.
    const width = Math.min(0.3 * canvas.width, 0.9 * canvas.height * ratio);
    const size = { width, height: width / ratio };
    const fit = kindOf(component)?.fit ?? enlarge;
    const fitted = fit(component, size, pixelRatio / scale) as DocumentComponent;
    return { ...fitted, position: freePlace(canvas, sizeOf(fitted, canvas)) };
  }

  if (component.type !== 'art-text') return component;
  // Makes a new text wide enough for 1.5 times as many characters as its first line has.
  const letters = 1.5 * lengthOf((component.data.text ?? '').split('\n')[0]);
  const fontSize = Math.min((newTextSize * pixelRatio) / scale, canvas.width / letters);
  const usual = { ...component, style: { ...softShadow, ...component.style, fontSize, width: letters * fontSize } };
  // A panorama may be too low for the usual font size, or for several lines.
  const part = Math.min(canvas.height / textSize(usual).height, 1);
  const style = { ...usual.style, ...enlarged(usual.style, part) };
  const isLow = canvas.height < lowest * style.fontSize && !isVertical(style.textAlign);
  const text = { ...usual, style: isLow ? { ...style, width: canvas.width } : style };
  return { ...text, position: freePlace(canvas, textSize(text)) };
}

/** Sets the size of a new component whose kind has no `fit` of its own. */
function enlarge(component: ComponentRecord, size: Size, density: number): ComponentRecord {
  const { style, textStyle } = component;
  const enlargeText = (given: Style) => (given.fontSize ? { ...given, fontSize: given.fontSize * density } : given);
  return {
    ...component,
    style: enlargeText({ ...style, ...size }),
    ...(textStyle && { textStyle: enlargeText(textStyle) }),
  };
}

/** Creates a picture half as wide as the canvas. */
export function pictureOnCanvas({ uri, width, height }: PictureRecord, canvas: PhotoDocument): ImageRecord {
  const style = { width: 0.5 * canvas.width, height: (0.5 * canvas.width * height) / width };
  return createImage({
    name: 'image',
    uri,
    viewbox: { width, height },
    position: freePlace(canvas, style),
    style,
    canChangeColor: false,
  });
}

/** The new box of a component whose picture was cropped: the same area around the same centre. */
export function boxAround({ position, style, viewbox }: ImageRecord, { width, height }: Size): Partial<ImageRecord> {
  const ratio = width / height;
  // If the edited picture has the same proportions as before, the user has only changed its colours, and the box stays
  // the same.
  if (viewbox && Math.abs(ratio / (viewbox.width / viewbox.height) - 1) < 0.01) return {};
  const side = Math.sqrt(style.width * style.height);
  const size = { width: side * Math.sqrt(ratio), height: side / Math.sqrt(ratio) };
  const shift = centreShift(style, size);
  return {
    style: { ...style, ...size },
    ...(position && { position: { ...position, x: position.x + shift.x, y: position.y + shift.y } }),
  };
}

/** The smallest factor by which a sentence shrinks so that it doesn't cover other components. */
const smallest = 0.5;

/** Creates the texts of a sentence. Their font size is smaller if they are long or would cover other components. */
export function sentenceOnCanvas(
  sentence: SentenceRecord,
  canvas: PhotoDocument,
  { pixelRatio, scale }: Sharpness,
): ArtTextRecord[] {
  let largest: { texts: ArtTextRecord[]; part: number } | undefined;
  for (let part = 1; !largest || part > smallest * largest.part; part *= 0.9) {
    const texts = sentenceTexts(sentence, canvas, (part * newTextSize * pixelRatio) / scale);
    const sizes = texts.map(textSize);
    const [width, height] = [
      Math.max(...sizes.map((size) => size.width)),
      sizes.reduce((sum, size) => sum + size.height, 0),
    ];
    if (height > canvas.height && part > 0.2) continue;
    const { place, isFree } = findPlace(canvas, { width, height });
    const placed = texts.map((text, at) => ({
      ...text,
      position: { x: place.x + (width - sizes[at].width) / 2, y: at === 0 ? place.y : place.y + sizes[0].height },
    }));
    if (isFree) return placed;
    largest ??= { texts: placed, part };
  }
  return largest.texts;
}

/** Creates the text of the sentence and, if author or source is known, the text that names them. */
function sentenceTexts(sentence: SentenceRecord, canvas: Size, fontSize: number): ArtTextRecord[] {
  const room = canvas.width - 20;
  const { content = '' } = sentence;
  // Lines of the sentence that are wider than the canvas are wrapped.
  const isWrapped = (Math.max(...content.split('\n').map(lengthOf)) + 1.2) * fontSize > room;
  const words = signedBy(sentence, textAt('content', content, { fontSize, ...(isWrapped && { width: room }) }));

  const byline = bylineOf('——', sentence);
  // The line that names the author is never wrapped: its font size shrinks for long titles.
  const bylineSize = Math.min(0.8 * fontSize, room / (lengthOf(byline) + 1.2));
  if (!byline) return [words];
  return [words, { ...textAt('author', byline, { fontSize: bylineSize }), signs: { id: words.id, dash: '——' } }];
}

function textAt(name: string, text: string, style: Partial<ArtTextStyle>): ArtTextRecord {
  const component = createArtText(name);
  return {
    ...component,
    data: { ...component.data, text },
    style: { ...component.style, ...softShadow, textAlign: 'left', ...style },
  };
}
