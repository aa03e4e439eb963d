/** Chooses black or white for texts and drawings, so that they are readable on the photo, mask or box below them. */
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

/** The brightness of pictures that have been loaded, by their URIs. */
type KnownShades = ReadonlyMap<string, Shades>;

type Photo = ImageRecord & { position: Point };

/** Tinted pictures are stickers or frames. Most of their area is transparent. */
const isPhoto = (component: DocumentComponent | null | undefined): component is Photo =>
  component?.type === 'image' &&
  !component.elementId &&
  !component.style.tintColor &&
  component.position !== undefined &&
  Boolean(component.data.uri);

/** The first mask picture of a photo, the only one that is tinted. */
const maskOf = ({ data }: Photo): string | undefined => data.maskImage?.split(',')[0];

/** The URIs of all pictures that the brightness of the background depends on: the photos and their masks. */
export const backgroundPictures = ({ components, maskLayer }: PhotoDocument): string[] =>
  [...components.filter(isPhoto).flatMap((photo) => [photo.data.uri, maskOf(photo)]), maskLayer?.parameter].filter(
    (address): address is string => Boolean(address),
  );

/**
 * Whether the canvas's mask covers the photo below a box. Mask pictures are white where they cover the photo, and black
 * where it is visible.
 */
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

/**
 * Beside a photo that a mask cuts into a shape, such as a fan: the colour of that mask below the box. Undefined if the
 * box is on the photo itself.
 */
function paperBeside(photo: Photo, box: Box, { backgroundColor = '#ffffff' }: PhotoDocument, known: KnownShades) {
  const { maskTintColor } = photo.data;
  const shades = known.get(maskOf(photo) ?? '');
  if (!maskTintColor || !shades?.length || shadeUnder(box, shades, placeOf(photo)) <= 127) return undefined;
  return maskTintColor === 'templateBackgroundColor' ? backgroundColor : maskTintColor;
}

/** The colour of a plain box; undefined if it is transparent. */
const boxColor = (component: DocumentComponent | null | undefined): string | undefined => {
  const color = component?.type === 'view' ? component.style.backgroundColor : undefined;
  return opacityOf(color) === undefined ? color : undefined;
};

/** The average brightness of the parts of a photo that are under the boxes. */
function shadeOf(photo: Photo, shades: Shades, boxes: Box[]): number {
  let [sum, whole] = [0, 0];
  for (const box of boxes) {
    // The width of an empty text can be 0 or negative.
    const [width, height] = [Math.max(box.width, 1), Math.max(box.height, 1)];
    sum += width * height * shadeUnder({ ...box, width, height }, shades, placeOf(photo), photo.viewbox);
    whole += width * height;
  }
  return sum / whole;
}

/**
 * Whether the background below one or several boxes is light, that is brighter than `limit`. False until its picture has
 * been loaded.
 */
function isLightUnder(boxes: Box[], document: PhotoDocument, known: KnownShades, limit = lightestGround): boolean {
  const box = around(boxes);
  if (isMasked(document, box, known)) return isLightColor(document.maskLayer?.color);
  const background = document.components.findLast((component) => {
    const place = isPhoto(component) ? placeOf(component) : boxColor(component) && seenOf(component, document);
    return place && isUnderMiddle(place, box);
  });
  if (!isPhoto(background)) return isLightColor(boxColor(background) ?? document.backgroundColor);
  const paper = paperBeside(background, box, document, known);
  if (paper) return isLightColor(paper);
  const shades = known.get(background.data.uri!);
  return shades !== undefined && shadeOf(background, shades, boxes) > limit;
}

/**
 * Whether a component is still white. New dates, stickers and lines are white, unless their picture has colours of its
 * own.
 */
const isWhite = ({ style, textStyle }: DocumentComponent) =>
  [style.color, (style as { tintColor?: string }).tintColor, textStyle?.color].some(
    (color) => plainColor(color ?? '') === '#ffffff',
  );

/**
 * Gives a new component other than a text, such as a date, line or bubble, a colour that is visible on the photo below
 * it.
 */
function readableDrawing(component: DocumentComponent, document: PhotoDocument, known: KnownShades): DocumentComponent {
  const onLight = isWhite(component) ? kindOf(component)?.onLight : undefined;
  return onLight && isLightUnder([boxOf(component, document)], document, known) ? onLight(component) : component;
}

const onDark = { ...softShadow, color: '#ffffff' };
const onLight = { ...softShadow, color: '#000000', shadowColor: '#ffffff80' };

/** Whether a text still has one of the two automatic styles, and not a style that the user has chosen. */
const hasAutomaticLook = (component?: DocumentComponent | null): component is ArtTextRecord =>
  component?.type === 'art-text' &&
  isPlain(component.style) &&
  !component.style.isColored &&
  [onDark, onLight].some(
    ({ color, shadowColor }) => component.style.color === color && component.style.shadowColor === shadowColor,
  );

/**
 * The words of a text and of the texts near it, such as a verse and its author. They get the same colour, except for
 * those that would be unreadable in it.
 */
function wordsOf(text: ArtTextRecord, others: ArtTextRecord[], document: PhotoDocument): Box[] {
  const areNear = (one: ArtTextRecord, other: ArtTextRecord) =>
    isNear(boxOf(one, document), boxOf(other, document), one.style.fontSize);
  return groupOf(text, others, areNear).map(lettersOf);
}

/**
 * Whether a template's text is on the photo itself, not on paper or a label, and its colour may change. Older drafts
 * don't record whether the user has chosen the colour (`isColored` is undefined): in these, only texts in white, grey
 * or black may change.
 */
function isOnPhoto(component: DocumentComponent | null, document: PhotoDocument, known: KnownShades): boolean {
  if (component?.type !== 'art-text' || !isPlain(component.style) || component.style.isColored) return false;
  if (component.style.isColored === undefined && !isNeutral(component.style.color ?? '#ffffff')) return false;
  if (document.isDefaultTemplate || plainColor(component.containerStyle?.backgroundColor ?? '')) return false;
  const box = lettersOf(component);
  const background = document.components.slice(0, document.components.indexOf(component)).findLast((other) => {
    const place = seenOf(other, document);
    return place && isUnderMiddle(place, box);
  });
  return (
    isPhoto(background) &&
    Boolean(known.get(background.data.uri!)?.length) &&
    !paperBeside(background, box, document, known)
  );
}

/**
 * How much brighter or darker than `lightestGround` the background of a text must be for a colour of its own beside
 * texts of the other colour.
 */
const clearly = 40;

/** The colour and shadow that make a text readable at its position. */
export const readableLook = (
  text: ArtTextRecord,
  document: PhotoDocument,
  known: KnownShades,
  others = document.components.filter(hasAutomaticLook),
): Partial<ArtTextStyle> => {
  const isLight = isLightUnder(wordsOf(text, others, document), document, known);
  const limit = lightestGround + (isLight ? -clearly : clearly);
  return isLightUnder([lettersOf(text)], document, known, limit) ? onLight : onDark;
};

/** Gives a text the automatic colour for its position if its own is unreadable there. */
function withReadableLook(text: ArtTextRecord, document: PhotoDocument, known: KnownShades, others: ArtTextRecord[]) {
  const look = readableLook(text, document, known, others);
  const isReadable = isLightColor(look.color) === isLightColor(text.style.color);
  return isReadable ? text : { ...text, style: { ...text.style, ...look } };
}

/** Whether a component is a drawing with colours of its own, such as a sticker, seal or bubble. */
const isDrawing = (component: DocumentComponent): boolean =>
  !isPhoto(component) && component.type !== 'view' && component.type !== 'art-text';

/** Whether the words of a text are on a drawing. Large drawings are frames, which are transparent where texts are. */
function isOnDrawing(text: ArtTextRecord, document: PhotoDocument): boolean {
  const below = document.components.slice(0, document.components.indexOf(text)).findLast((other) => {
    const place = other?.type === 'art-text' ? undefined : seenOf(other, document);
    if (!place || !isUnderMiddle(place, lettersOf(text))) return false;
    return !isDrawing(other) || place.width * place.height < (document.width * document.height) / 2;
  });
  return below !== undefined && isDrawing(below);
}

/** Whether the brightness of all background pictures is known. */
export const isLookedAt = (document: PhotoDocument, known: KnownShades): boolean =>
  backgroundPictures(document).every((uri) => known.has(uri));

/**
 * Adapts a text that the user has moved to its new position, if it has an automatic colour. The text that names its
 * author, or the verse whose author it names, is adapted, too.
 */
export function withReadableMoved(document: PhotoDocument, id: string, known: KnownShades): PhotoDocument {
  const moved = document.components.find((component) => component?.id === id);
  if (!hasAutomaticLook(moved) || !isLookedAt(document, known)) return document;
  const words = document.components.filter(hasAutomaticLook);
  const texts = words.filter((text) => text === moved || text.signs?.id === id || text.id === moved.signs?.id);
  const components = document.components.map((component) => {
    const text = texts.find((each) => each === component);
    return text && !isOnDrawing(text, document) ? withReadableLook(text, document, known, words) : component;
  });
  return { ...document, components };
}

const dark = '#000000';

/**
 * Makes the signature black on a light background and white on a dark one, unless the user has chosen another colour.
 */
function withReadableSignature(document: PhotoDocument, known: KnownShades): PhotoDocument {
  const { color, size: letters } = document.watermark ?? {};
  const place = document.components.find((component) => component?.type === 'watermark')?.position;
  if (!place || (color && color !== dark)) return document;
  const size = signatureSize(document.width, letters);
  const y = place.bottom == null ? place.y : document.height - place.bottom - size.height;
  const shade = isLightUnder([{ x: place.x, y, ...size }], document, known) ? dark : undefined;
  return shade === color ? document : { ...document, watermark: { ...document.watermark, color: shade } };
}

/**
 * Makes the texts and the signature readable. Returns the same document if they are already. If `ids` is given, only
 * these new components change, including dates, stickers and other components that aren't texts.
 */
export function withReadableWords(document: PhotoDocument, known: KnownShades, ids?: string[]): PhotoDocument {
  const words = document.components.filter(
    (component): component is ArtTextRecord => hasAutomaticLook(component) || isOnPhoto(component, document, known),
  );
  const isMeant = (component: DocumentComponent | null) => !ids || (component !== null && ids.includes(component.id));
  const components = document.components.map((component) => {
    if (!isMeant(component)) return component;
    const text = words.find((each) => each === component);
    if (!text) return ids ? readableDrawing(component, document, known) : component;
    return withReadableLook(text, document, known, words);
  });
  const isSame = components.every((component, at) => component === document.components[at]);
  const readable = isSame ? document : { ...document, components };
  const isSigned = components.some((component) => component?.type === 'watermark' && isMeant(component));
  return isSigned ? withReadableSignature(readable, known) : readable;
}
