import type { Orientation } from './contracts';

/** The app's column stands upright however the machine is turned; only its size changes. */
export const orientation: Orientation = {
  lockToPortrait() {},
  unlockAll() {},
  onChange: () => () => undefined,
};
