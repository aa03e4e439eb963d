/** What lies under words, and the shade in which they can be read there. */
import type { Shades } from '@/platform/pictureShades.types';
import { shadeGrid } from '@/platform/pictureShades.types';

import type { Size } from '../../component';
import { contrastTo } from '../../controls/colorValue';
import type { Point } from '../../layout/rotation';
import { textSize } from '../kinds/artText/artText';
import { type ArtTextRecord, type ArtTextStyle, softShadow } from '../kinds/artText/record';
import type { ImageRecord } from '../kinds/image/record';
import type { DocumentComponent, PhotoDocument } from './types';

/** By the pictures' addresses. */
type KnownShades = ReadonlyMap<string, Shades>;

/** White words with their shadow can be read up to here. */
const darkest = 145;

type Photo = ImageRecord & { position: Point };

const isPhoto = (component: DocumentComponent | null): component is Photo =>
  component?.type === 'image' && !component.elementId && component.position !== undefined && Boolean(component.data.uri);

export const photoAddresses = ({ components }: PhotoDocument): string[] => components.filter(isPhoto).map(({ data }) => data.uri!);

/** The mean of a picture's fields under a box; the picture fills its place, whose middle is its own. */
function lightnessOf({ position, style, viewbox = style }: Photo, shades: Shades, { x, y, width, height }: Point & Size): number {
  const scale = Math.max(style.width / viewbox.width, style.height / viewbox.height);
  const fields = (start: number, length: number, corner: number, side: number, whole: number) => {
    const at = (place: number) => Math.floor(((place - corner - side / 2) / (scale * whole) + 0.5) * shadeGrid);
    const within = (field: number) => Math.min(Math.max(field, 0), shadeGrid - 1);
    const [first, last] = [within(at(start)), within(at(start + length))];
    return Array.from({ length: last - first + 1 }, (_, place) => first + place);
  };
  const columns = fields(x, width, position.x, style.width, viewbox.width);
  const rows = fields(y, height, position.y, style.height, viewbox.height);
  const under = rows.flatMap((row) => columns.map((column) => shades[row * shadeGrid + column]));
  return under.reduce((sum, shade) => sum + shade, 0) / under.length;
}

/** Undefined while nobody knows the picture under the text. */
function isLightUnder(text: ArtTextRecord, document: PhotoDocument, known: KnownShades): boolean | undefined {
  const { x, y } = text.position ?? { x: 0, y: 0 };
  const size = textSize(text);
  const [right, down] = [x + size.width / 2, y + size.height / 2];
  const photo = document.components.findLast(
    (component): component is Photo =>
      isPhoto(component) &&
      right >= component.position.x &&
      down >= component.position.y &&
      right <= component.position.x + component.style.width &&
      down <= component.position.y + component.style.height,
  );
  if (!photo) return contrastTo(document.backgroundColor ?? '#ffffff') === '#000000';
  const shades = known.get(photo.data.uri!);
  return shades && lightnessOf(photo, shades, { x, y, ...size }) > darkest;
}

/** Colour and shadow for words that have no other look. */
export function readableLook(text: ArtTextRecord, document: PhotoDocument, known: KnownShades): Partial<ArtTextStyle> {
  const isLight = isLightUnder(text, document, known);
  return isLight ? { ...softShadow, color: '#000000', shadowColor: '#ffffff80' } : { ...softShadow, color: '#ffffff' };
}

/** It has the look that all new texts have at first. */
export const hasFirstLook = (component?: DocumentComponent | null): component is ArtTextRecord =>
  component?.type === 'art-text' && component.style.color === '#ffffff' && component.style.shadowColor === softShadow.shadowColor;
