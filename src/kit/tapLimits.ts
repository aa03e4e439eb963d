/** Longest duration in milliseconds and farthest movement in points that still make a gesture. */
export interface Limits {
  duration: number;
  distance: number;
}

const plainTap: Limits = { duration: 400, distance: 8 };
/** Beside a long press, a single tap must be quick. */
const quickTap: Limits = { duration: 200, distance: 5 };

export const tapLimits = ({ onLongPress }: { onLongPress?: unknown }): Limits => (onLongPress ? quickTap : plainTap);

/** The least duration of a long press. */
export const longPress: Limits = { duration: 500, distance: 5 };

/** Milliseconds from the first tap of a double tap to the second, at most. */
export const doubleTap = 300;
