/** How large the parts of a picture component are. Stored lengths are document pixels, drawn ones points. */
import type { Shadow } from '@/platform/PictureShadow.types';

import type { BoxStyle, Size } from '../../../component';
import type { FieldEdits } from '../../../workbench/useComponentEdits';
import type { ImageRecord, ImageStyle, ShadowStyle } from './record';

/** Lengths of a shadow are stored per so much of the picture's width, or of its height for the upward one. */
const shadowBase = 500;

/** The screens that shadows were made for, in pixels to a point. They fall as far in the finished picture on all others. */
const shadowDensity = 3;

const atLeastNone = (length?: number) => Math.max(length ?? 0, 0);

/** Points of the picture below its border, so that nothing shines through between them. */
const overlap = 1;

/** A border can be wider than the picture that it took its room from: then nothing is left of the picture. */
export function pictureLayout(style: ImageStyle, containerStyle: BoxStyle, pixelRatio: number) {
  const toPoints = (length?: number) => atLeastNone(length) / pixelRatio;
  const border = toPoints(containerStyle.borderWidth);
  const inset = Math.max(border - overlap, 0);
  const corner = toPoints(style.borderRadius);
  return {
    /** With the border. */
    box: { width: toPoints(style.width) + 2 * border, height: toPoints(style.height) + 2 * border },
    border,
    /** Of the border's outer edge, or of the picture without one. */
    outerCorner: containerStyle.borderRadius === undefined ? corner : toPoints(containerStyle.borderRadius),
    /** Where the picture begins. */
    inset,
    corner: corner + border - inset,
  };
}

/** With its border, in document pixels. */
export function framedSize({ style, containerStyle }: Pick<ImageRecord, 'style' | 'containerStyle'>): Size {
  const borders = 2 * atLeastNone(containerStyle?.borderWidth);
  return { width: atLeastNone(style.width) + borders, height: atLeastNone(style.height) + borders };
}

/** A shadow in points, of a picture of this size; none without a radius. */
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

/** Who chooses a colour for a shadow wants to see one. */
export const shadowEdits = ({ shadowStyle }: ImageRecord, change: ShadowStyle): FieldEdits<ImageRecord> => ({
  shadowStyle:
    change.shadowColor && !shadowStyle?.shadowRadius
      ? { shadowRadius: 6, shadowOffsetX: 3, shadowOffsetY: 3, ...change }
      : change,
});

/** A new border, as a part of the picture's width. */
const usualBorder = 0.02;

/**
 * What else changes with a border: it grows into the picture, whose corners follow those of the border. Who chooses
 * a colour for it wants to see one.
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
