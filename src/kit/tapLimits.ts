/** The maximum duration in milliseconds and the maximum movement in points of a tap. */
export interface Limits {
  duration: number;
  distance: number;
}

const plainTap: Limits = { duration: 400, distance: 8 };
/** The limits for taps on views that also accept long presses. */
const quickTap: Limits = { duration: 200, distance: 5 };

export const tapLimits = ({ onLongPress }: { onLongPress?: unknown }): Limits => (onLongPress ? quickTap : plainTap);

/** The minimum duration in milliseconds and the maximum movement in points of a long press. */
export const longPress: Limits = { duration: 500, distance: 5 };

/** The maximum time between the two taps of a double tap, in milliseconds. */
export const doubleTap = 300;
