/** The crop frame: the part of a picture that remains after cropping, in pixels of the rotated picture. */
import type { PictureSize } from '@/platform/contracts';
import type { Point } from '@/widgets/zoom/placement';

export interface Frame extends PictureSize {
  x: number;
  y: number;
}

/**
 * Which edges of the crop frame the finger drags: -1 is the left or top edge, 1 the right or bottom edge, 0 neither. If
 * both are 0, the finger moves the whole frame.
 */
export interface Hold {
  x: -1 | 0 | 1;
  y: -1 | 0 | 1;
}

/** The smallest width and height of the crop frame, in pixels. */
const LEAST_SIDE = 48;

const limit = (value: number, lowest: number, highest: number) => Math.max(lowest, Math.min(value, highest));

export const wholeFrame = ({ width, height }: PictureSize): Frame => ({ x: 0, y: 0, width, height });

/** The largest crop frame with these proportions, centred in the picture. */
export function frameOf(picture: PictureSize, aspect: number): Frame {
  const width = Math.min(picture.width, picture.height * aspect);
  const height = width / aspect;
  return { x: (picture.width - width) / 2, y: (picture.height - height) / 2, width, height };
}

/**
 * Rotates the crop frame by 90° clockwise together with the picture. `picture` is the size of the picture before the
 * rotation.
 */
export const turnFrame = ({ x, y, width, height }: Frame, picture: PictureSize): Frame => ({
  x: picture.height - y - height,
  y: x,
  width: height,
  height: width,
});

export const mirrorFrame = (frame: Frame, picture: PictureSize): Frame => ({
  ...frame,
  x: picture.width - frame.x - frame.width,
});

/**
 * Determines what a touch at this point drags: an edge of the crop frame within `reach`, the corner between two such
 * edges, or the whole frame.
 */
export function holdAt(frame: Frame, point: Point, reach: number): Hold {
  const side = (start: number, length: number, place: number) => {
    // On a small frame both edges can be within reach: the closer edge is dragged.
    const [toStart, toEnd] = [Math.abs(place - start), Math.abs(place - start - length)];
    if (Math.min(toStart, toEnd) > Math.min(reach, length / 3) && place > start && place < start + length) return 0;
    return toStart < toEnd ? -1 : 1;
  };
  return { x: side(frame.x, frame.width, point.x), y: side(frame.y, frame.height, point.y) };
}

/** The start and the length of the crop frame along one axis, after the finger has moved one of its edges by `by`. */
function stretch(start: number, length: number, hold: Hold['x'], by: number, room: number) {
  const end = start + length;
  const least = Math.min(LEAST_SIDE, room);
  if (hold < 0) {
    const moved = limit(start + by, 0, end - least);
    return [moved, end - moved];
  }
  return [start, hold > 0 ? limit(length + by, least, room - start) : length];
}

/**
 * The crop frame after the finger has moved by `moved` from where the drag started. The frame stays within the picture,
 * and keeps its proportions if `aspect` is given.
 */
export function dragFrame(frame: Frame, hold: Hold, moved: Point, picture: PictureSize, aspect?: number): Frame {
  const { x, y, width, height } = frame;
  const { x: dx, y: dy } = moved;
  if (!hold.x && !hold.y) {
    return { ...frame, x: limit(x + dx, 0, picture.width - width), y: limit(y + dy, 0, picture.height - height) };
  }
  if (!aspect) {
    const [left, newWidth] = stretch(x, width, hold.x, dx, picture.width);
    const [top, newHeight] = stretch(y, height, hold.y, dy, picture.height);
    return { x: left, y: top, width: newWidth, height: newHeight };
  }

  // The point that doesn't move: the corner opposite the dragged corner, or the middle of the edge opposite the dragged
  // edge.
  const still = { x: x + (width * (1 - hold.x)) / 2, y: y + (height * (1 - hold.y)) / 2 };
  const roomFor = (place: number, side: number, all: number) =>
    side > 0 ? all - place : side < 0 ? place : 2 * Math.min(place, all - place);
  const most = Math.min(roomFor(still.x, hold.x, picture.width), roomFor(still.y, hold.y, picture.height) * aspect);
  const wanted = hold.x ? width + dx * hold.x : (height + dy * hold.y) * aspect;
  const newWidth = limit(wanted, Math.min(LEAST_SIDE * Math.max(1, aspect), most), most);
  const newHeight = newWidth / aspect;
  return {
    x: still.x - (newWidth * (1 - hold.x)) / 2,
    y: still.y - (newHeight * (1 - hold.y)) / 2,
    width: newWidth,
    height: newHeight,
  };
}
