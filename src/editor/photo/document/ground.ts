/** What lies under words, and the shade in which they can be read there. */
import type { Shades } from '@/platform/pictureShades.types';

import { contrastTo, isNeutral, opacityOf, plainColor } from '../../controls/colorValue';
import type { Point } from '../../layout/rotation';
import { lightestGround, shadeUnder } from '../../layout/shades';
import { lettersOf } from '../kinds/artText/artText';
import { isPlain } from '../kinds/artText/artTextLooks';
import { type ArtTextRecord, type ArtTextStyle, softShadow } from '../kinds/artText/record';
import type { ImageRecord } from '../kinds/image/record';
import { kindOf } from '../kinds/kinds';
import { signatureSize } from '../kinds/watermark/record';
import { around, type Box, boxOf, groupOf, isNear, seenOf } from './boxes';
import type { DocumentComponent, PhotoDocument } from './types';

/** By the pictures' addresses. */
type KnownShades = ReadonlyMap<string, Shades>;

type Photo = ImageRecord & { position: Point };

const isPhoto = (component: DocumentComponent | null | undefined): component is Photo =>
  component?.type === 'image' &&
  !component.elementId &&
  component.position !== undefined &&
  Boolean(component.data.uri);

/** Only the first of them has a colour of its own. */
const maskOf = ({ data }: Photo): string | undefined => data.maskImage?.split(',')[0];

/** The addresses of photos, and of the masks over them. */
export const groundPictures = ({ components, maskLayer }: PhotoDocument): string[] =>
  [...components.filter(isPhoto).flatMap((photo) => [photo.data.uri, maskOf(photo)]), maskLayer?.parameter].filter(
    (address): address is string => Boolean(address),
  );

/** Masks are white where they cover the photo, up to the edges of the canvas. */
function isMasked({ maskLayer, width, height }: PhotoDocument, box: Box, known: KnownShades): boolean {
  const shades = known.get(maskLayer?.parameter ?? '');
  if (!shades) return false;
  const side = Math.min(width, height);
  const size = maskLayer!.isStretching === 1 ? { width, height } : { width: side, height: side };
  const place = { x: (width - size.width) / 2, y: (height - size.height) / 2, ...size };
  return shadeUnder(box, shades, place) > 127;
}

const isLightColor = (color = '#ffffff') => contrastTo(color) === '#000000';

const lies = (from: number, length: number, at: number) => at >= from && at <= from + length;

const isUnderMiddle = (place: Box, { x, y, width, height }: Box) =>
  lies(place.x, place.width, x + width / 2) && lies(place.y, place.height, y + height / 2);

const placeOf = ({ position, style }: Photo): Box => ({ ...position, width: style.width, height: style.height });

/** What is seen beside a photo that has a shape, as a fan has: the colour of its mask. */
function paperBeside(photo: Photo, box: Box, { backgroundColor = '#ffffff' }: PhotoDocument, known: KnownShades) {
  const { maskTintColor } = photo.data;
  const shades = known.get(maskOf(photo) ?? '');
  if (!maskTintColor || !shades?.length || shadeUnder(box, shades, placeOf(photo)) <= 127) return undefined;
  return maskTintColor === 'templateBackgroundColor' ? backgroundColor : maskTintColor;
}

/** Of a plain box through which nothing shines. */
const boxColor = (component: DocumentComponent | null | undefined): string | undefined => {
  const color = component?.type === 'view' ? component.style.backgroundColor : undefined;
  return opacityOf(color) === undefined ? color : undefined;
};

/** False also while nobody knows the picture under the text. */
function isLightUnder(box: Box, document: PhotoDocument, known: KnownShades): boolean {
  if (isMasked(document, box, known)) return isLightColor(document.maskLayer?.color);
  const ground = document.components.findLast((component) => {
    const place = isPhoto(component) ? placeOf(component) : boxColor(component) && seenOf(component, document);
    return place && isUnderMiddle(place, box);
  });
  if (!isPhoto(ground)) return isLightColor(boxColor(ground) ?? document.backgroundColor);
  const paper = paperBeside(ground, box, document, known);
  if (paper) return isLightColor(paper);
  const shades = known.get(ground.data.uri!);
  return shades !== undefined && shadeUnder(box, shades, placeOf(ground), ground.viewbox) > lightestGround;
}

/** New drawings are white, but for those that have colours of their own. */
const isWhite = ({ style, textStyle }: DocumentComponent) =>
  [style.color, (style as { tintColor?: string }).tintColor, textStyle?.color].some(
    (color) => plainColor(color ?? '') === '#ffffff',
  );

/** A new date, line or bubble in the colour that can be seen on the photo below it. */
function readableDrawing(component: DocumentComponent, document: PhotoDocument, known: KnownShades): DocumentComponent {
  const onLight = isWhite(component) ? kindOf(component)?.onLight : undefined;
  return onLight && isLightUnder(boxOf(component, document), document, known) ? onLight(component) : component;
}

const onDark = { ...softShadow, color: '#ffffff' };
const onLight = { ...softShadow, color: '#000000', shadowColor: '#ffffff80' };

/** Nobody has given it a look or a colour of its own. */
const followsGround = (component: DocumentComponent | null): component is ArtTextRecord =>
  component?.type === 'art-text' &&
  isPlain(component.style) &&
  !component.style.isColored &&
  [onDark, onLight].some(
    ({ color, shadowColor }) => component.style.color === color && component.style.shadowColor === shadowColor,
  );

/** The box of all that stands together, as a verse with the poet's name or a line of scattered characters. */
function blockOf(text: ArtTextRecord, others: ArtTextRecord[], document: PhotoDocument): Box {
  const areNear = (one: ArtTextRecord, other: ArtTextRecord) =>
    isNear(boxOf(one, document), boxOf(other, document), one.style.fontSize);
  return around(groupOf(text, others, areNear).map((each) => boxOf(each, document)));
}

/**
 * Words of a template that lie on the photo itself, not on a paper or a label. Older drafts don't say whether somebody
 * has chosen a colour: a real one stays, unless it is said to be the template's.
 */
function isOnPhoto(component: DocumentComponent | null, document: PhotoDocument, known: KnownShades): boolean {
  if (component?.type !== 'art-text' || !isPlain(component.style) || component.style.isColored) return false;
  if (component.style.isColored === undefined && !isNeutral(component.style.color ?? '#ffffff')) return false;
  if (document.isDefaultTemplate || plainColor(component.containerStyle?.backgroundColor ?? '')) return false;
  const box = lettersOf(component);
  const ground = document.components.slice(0, document.components.indexOf(component)).findLast((other) => {
    const place = seenOf(other, document);
    return place && isUnderMiddle(place, box);
  });
  return isPhoto(ground) && Boolean(known.get(ground.data.uri!)?.length) && !paperBeside(ground, box, document, known);
}

/** Colour and shadow for words that have no other look. */
export const readableLook = (
  text: ArtTextRecord,
  document: PhotoDocument,
  known: KnownShades,
  others = document.components.filter(followsGround),
): Partial<ArtTextStyle> => (isLightUnder(blockOf(text, others, document), document, known) ? onLight : onDark);

const dark = '#000000';

/** The signature is white, or black on light ground, unless somebody has given it another colour. */
function withReadableSignature(document: PhotoDocument, known: KnownShades): PhotoDocument {
  const { color, size: letters } = document.watermark ?? {};
  const place = document.components.find((component) => component?.type === 'watermark')?.position;
  if (!place || (color && color !== dark)) return document;
  const size = signatureSize(document.width, letters);
  const y = place.bottom == null ? place.y : document.height - place.bottom - size.height;
  const shade = isLightUnder({ x: place.x, y, ...size }, document, known) ? dark : undefined;
  return shade === color ? document : { ...document, watermark: { ...document.watermark, color: shade } };
}

/**
 * The document with words and a signature that can be read; the same one if they can be already. With `ids`, only these
 * components change, which are new: drawings among them, too.
 */
export function withReadableWords(document: PhotoDocument, known: KnownShades, ids?: string[]): PhotoDocument {
  const words = document.components.filter(
    (component): component is ArtTextRecord => followsGround(component) || isOnPhoto(component, document, known),
  );
  const isMeant = (component: DocumentComponent | null) => !ids || (component !== null && ids.includes(component.id));
  const components = document.components.map((component) => {
    if (!isMeant(component)) return component;
    const text = words.find((each) => each === component);
    if (!text) return ids ? readableDrawing(component, document, known) : component;
    const look = readableLook(text, document, known, words);
    const isReadable = isLightColor(look.color) === isLightColor(text.style.color);
    return isReadable ? text : { ...text, style: { ...text.style, ...look } };
  });
  const isSame = components.every((component, at) => component === document.components[at]);
  const readable = isSame ? document : { ...document, components };
  const isSigned = components.some((component) => component?.type === 'watermark' && isMeant(component));
  return isSigned ? withReadableSignature(readable, known) : readable;
}
