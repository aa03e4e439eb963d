import type { Orientation } from './contracts';

/** Does nothing: in browsers the app stays upright, however the device is rotated. Only its size changes. */
export const orientation: Orientation = {
  lockToPortrait() {},
  unlockAll() {},
  onChange: () => () => undefined,
};
