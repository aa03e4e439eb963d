/** Longest duration in milliseconds and farthest movement in points that still make a gesture. */
export interface Limits {
  duration: number;
  distance: number;
}

const plainTap: Limits = { duration: 400, distance: 8 };
/** Beside a double tap or a long press, a single tap must be quick. */
const quickTap: Limits = { duration: 200, distance: 5 };

export function tapLimits(callbacks: { onDoublePress?: unknown; onLongPress?: unknown }): Limits {
  return callbacks.onDoublePress || callbacks.onLongPress ? quickTap : plainTap;
}

/** The least duration of a long press. */
export const longPress: Limits = { duration: 500, distance: 5 };

/** Milliseconds from the first tap of a double tap to the second, at most. */
export const doubleTap = 300;
