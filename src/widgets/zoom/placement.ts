import type { PictureSize } from '@/platform/contracts';

/** A picture as it is fitted into its frame, and the frame. */
export interface Room {
  picture: PictureSize;
  frame: PictureSize;
}

/** How much larger than fitted a picture is, and how far its middle lies from the middle of the frame. */
export interface Placement {
  scale: number;
  x: number;
  y: number;
}

/** From the top left corner of the frame. */
export interface Point {
  x: number;
  y: number;
}

export const fitted: Placement = { scale: 1, x: 0, y: 0 };

/** Large pictures are made smaller until the frame holds them whole; small ones stay as they are. */
export function fitInside(picture: PictureSize, frame: PictureSize): PictureSize {
  const scale = Math.min(1, frame.width / picture.width, frame.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
}

/** What a double tap enlarges to: enough to see more, and at least the full width, to read a long picture. */
const closeUp = ({ picture, frame }: Room) => Math.max(2.5, frame.width / picture.width);

const limit = (value: number, largest: number) => Math.max(-largest, Math.min(value, largest));

/** A picture larger than the frame leaves no gap at its edges; a smaller one stays in the middle. */
export function keepInside({ picture, frame }: Room, { scale, x, y }: Placement): Placement {
  const hidden = (length: number, room: number) => Math.max(0, (length * scale - room) / 2);
  return {
    scale,
    x: limit(x, hidden(picture.width, frame.width)),
    y: limit(y, hidden(picture.height, frame.height)),
  };
}

/** Enlarges by a factor; the point in focus stays where it is. */
export function zoom(room: Room, { scale, x, y }: Placement, factor: number, focus: Point): Placement {
  const next = Math.max(1, Math.min(scale * factor, 2 * closeUp(room)));
  const grown = next / scale;
  const [focusX, focusY] = [focus.x - room.frame.width / 2, focus.y - room.frame.height / 2];
  return keepInside(room, { scale: next, x: focusX - (focusX - x) * grown, y: focusY - (focusY - y) * grown });
}

export function toggleZoom(room: Room, placement: Placement, focus: Point): Placement {
  return placement.scale > 1 ? fitted : zoom(room, placement, closeUp(room), focus);
}

/** Points beyond the edge of a picture, and points per millisecond, that turn the page. */
const FAR = 80;
const FAST = 0.7;

/** How many pages a drag turns that was let go `distance` points beyond the picture's edge: 1 is the next page. */
export function pagesToTurn(distance: number, speed: number): -1 | 0 | 1 {
  const isBack = distance > 0;
  const turns = Math.abs(speed) > FAST ? distance * speed > 0 : Math.abs(distance) > FAR;
  if (!turns) return 0;
  return isBack ? -1 : 1;
}
