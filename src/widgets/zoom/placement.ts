import type { PictureSize } from '@/platform/contracts';

/** The size of a picture when it is fitted into its frame, and the size of the frame. */
export interface Room {
  picture: PictureSize;
  frame: PictureSize;
}

/**
 * The scale of a picture relative to its fitted size, and the distance of its centre from the centre of the frame in
 * points.
 */
export interface Placement {
  scale: number;
  x: number;
  y: number;
}

/** A position in points from the top left corner of the frame. */
export interface Point {
  x: number;
  y: number;
}

export const fitted: Placement = { scale: 1, x: 0, y: 0 };

/** Returns the size at which the whole picture fits into the frame. Small pictures aren't enlarged. */
export function fitInside(picture: PictureSize, frame: PictureSize): PictureSize {
  const scale = Math.min(1, frame.width / picture.width, frame.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
}

/**
 * Returns the scale after a double tap. It is at least 2.5, and large enough to fill the width of the frame, so that
 * long pictures can be read.
 */
const closeUp = ({ picture, frame }: Room) => Math.max(2.5, frame.width / picture.width);

const limit = (value: number, largest: number) => Math.max(-largest, Math.min(value, largest));

/**
 * Limits the position of a picture. If it is larger than the frame, there is no gap at the edges. If it is smaller, it
 * is centred.
 */
export function keepInside({ picture, frame }: Room, { scale, x, y }: Placement): Placement {
  const hidden = (length: number, room: number) => Math.max(0, (length * scale - room) / 2);
  return {
    scale,
    x: limit(x, hidden(picture.width, frame.width)),
    y: limit(y, hidden(picture.height, frame.height)),
  };
}

/** Changes the scale by a factor. The part of the picture at the position `focus` stays in place. */
export function zoom(room: Room, { scale, x, y }: Placement, factor: number, focus: Point): Placement {
  const next = Math.max(1, Math.min(scale * factor, 2 * closeUp(room)));
  const grown = next / scale;
  const [focusX, focusY] = [focus.x - room.frame.width / 2, focus.y - room.frame.height / 2];
  return keepInside(room, { scale: next, x: focusX - (focusX - x) * grown, y: focusY - (focusY - y) * grown });
}

export function toggleZoom(room: Room, placement: Placement, focus: Point): Placement {
  return placement.scale > 1 ? fitted : zoom(room, placement, closeUp(room), focus);
}

/**
 * A page turns if the picture was dragged more than `FAR` points beyond its edge, or released at more than `FAST`
 * points per millisecond.
 */
const FAR = 80;
const FAST = 0.7;

/**
 * Returns how many pages to turn after a picture was dragged `distance` points beyond its edge: 1 for the next page, -1
 * for the previous one.
 */
export function pagesToTurn(distance: number, speed: number): -1 | 0 | 1 {
  const isBack = distance > 0;
  const turns = Math.abs(speed) > FAST ? distance * speed > 0 : Math.abs(distance) > FAR;
  if (!turns) return 0;
  return isBack ? -1 : 1;
}
