import { withoutRoundingError } from '../layout/lengths';

export interface SliderBounds {
  minValue?: number;
  maxValue?: number;
  /** All values are rounded to multiples of `step`. By default small values have smaller steps than large ones. */
  step?: number;
  /** By how much the plus and minus buttons change the value. By default by one step. */
  leap?: number;
}

/** From this value on, steps are 1 and no decimals are shown. */
const COARSE = 100;

/**
 * Converts between the value of a slider and the position of its thumb on the track.
 *
 * If the maximum is greater than 100, the value grows with the square of the position, so that small values can be set
 * more precisely.
 */
export function sliderScale({ minValue = 0, maxValue = 1, step, leap = step }: SliderBounds) {
  const [lowest, highest] = [minValue, maxValue || 1];
  const isSquare = highest > 100;
  const stepped = (value: number) => (step ? Number((Math.round(value / step) * step).toFixed(2)) : value);
  const within = (value: number) => Math.min(Math.max(stepped(value), lowest), highest);

  const valueToPosition = (value: number) =>
    isSquare ? Math.sign(value) * Math.sqrt(Math.abs(value) * highest) : value;

  return {
    /** The positions of both ends of the track. */
    start: valueToPosition(lowest),
    end: highest,
    valueToPosition,
    displayValueToValue: (position: number) =>
      within(isSquare ? Math.sign(position) * (position / highest) ** 2 * highest : position),
    /** Returns the value after a press on plus (1) or minus (-1). */
    next: (value: number, direction: 1 | -1) =>
      within(withoutRoundingError(value + direction * (leap ?? (value >= COARSE ? 1 : 0.1)))),
  };
}

/** Formats a value. Rounding errors can result in a number just below 0, which would otherwise be shown as "-0.0". */
export const showValue = (value: number, step = 0.1) =>
  value.toFixed(value >= COARSE || step >= 1 ? 0 : 1).replace(/^-(0(\.0)?)$/, '$1');
