/**
 * Calculates the sizes of a picture, its border and its shadow. Stored lengths are in document pixels, rendered lengths
 * in points.
 */
import type { Shadow } from '@/platform/PictureShadow.types';

import type { BoxStyle, Size } from '../../../component';
import type { FieldEdits } from '../../../workbench/useComponentEdits';
import type { ImageRecord, ImageStyle, ShadowStyle } from './record';

/**
 * The lengths of a shadow are stored for a picture that is this wide and high, and are scaled with the actual picture.
 * Vertical offsets depend on its height, all other lengths on its width.
 */
const shadowBase = 500;

/**
 * The pixel ratio for which the lengths of shadows were designed. On other screens they are converted, so that the
 * finished picture looks the same.
 */
const shadowDensity = 3;

const atLeastNone = (length?: number) => Math.max(length ?? 0, 0);

/**
 * The width of the picture's edge that is under the border, in points, so that the background doesn't show between
 * them.
 */
const overlap = 1;

/** The layout of a picture and its border, in points. The border can be so wide that nothing remains of the picture. */
export function pictureLayout(style: ImageStyle, containerStyle: BoxStyle, pixelRatio: number) {
  const toPoints = (length?: number) => atLeastNone(length) / pixelRatio;
  const border = toPoints(containerStyle.borderWidth);
  const inset = Math.max(border - overlap, 0);
  const corner = toPoints(style.borderRadius);
  return {
    /** The size of the picture including its border. */
    box: { width: toPoints(style.width) + 2 * border, height: toPoints(style.height) + 2 * border },
    border,
    /** The radius of the border's outer corners, or of the picture's corners if there is no border. */
    outerCorner: containerStyle.borderRadius === undefined ? corner : toPoints(containerStyle.borderRadius),
    /** The distance from the outer edge to the picture. */
    inset,
    corner: corner + border - inset,
  };
}

/** The size of a picture including its border, in document pixels. */
export function framedSize({ style, containerStyle }: Pick<ImageRecord, 'style' | 'containerStyle'>): Size {
  const borders = 2 * atLeastNone(containerStyle?.borderWidth);
  return { width: atLeastNone(style.width) + borders, height: atLeastNone(style.height) + borders };
}

/** The shadow of a picture of this size, in points; undefined without a radius. */
export function shadowOf(
  shadowStyle: ShadowStyle,
  { width, height }: Partial<Size>,
  pixelRatio: number,
): Shadow | undefined {
  const { shadowRadius = 0, shadowOffsetX = 0, shadowOffsetY = 0, shadowColor } = shadowStyle;
  const toPoints = (length: number, side = 0) => (atLeastNone(side) * length * shadowDensity) / shadowBase / pixelRatio;
  const radius = toPoints(shadowRadius, width);
  if (radius <= 0) return undefined;
  return {
    radius,
    offsetX: toPoints(shadowOffsetX, width),
    offsetY: toPoints(shadowOffsetY, height),
    color: shadowColor,
  };
}

/** Changes the shadow. If the user chooses a colour for a picture without a shadow, a shadow is added. */
export const shadowEdits = ({ shadowStyle }: ImageRecord, change: ShadowStyle): FieldEdits<ImageRecord> => ({
  shadowStyle:
    change.shadowColor && !shadowStyle?.shadowRadius
      ? { shadowRadius: 6, shadowOffsetX: 3, shadowOffsetY: 3, ...change }
      : change,
});

/** The width of a new border, as a fraction of the picture's width. */
const usualBorder = 0.02;

/**
 * Changes the border. The picture shrinks by the width of the border, and its corners follow those of the border. If
 * the user chooses a colour for a picture without a border, a border is added.
 */
export function borderEdits({ style, containerStyle }: ImageRecord, chosen: BoxStyle): FieldEdits<ImageRecord> {
  const isNew = chosen.borderColor && !containerStyle?.borderWidth;
  const change = isNew ? { borderWidth: Math.round(usualBorder * style.width), ...chosen } : chosen;
  const { borderWidth = 0, borderRadius } = { ...containerStyle, ...change };
  const growth = borderWidth - (containerStyle?.borderWidth ?? 0);
  return {
    containerStyle: change,
    style: {
      ...(growth !== 0 && { width: style.width - 2 * growth, height: style.height - 2 * growth }),
      ...(borderRadius !== undefined && { borderRadius: borderRadius - borderWidth }),
    },
  };
}
