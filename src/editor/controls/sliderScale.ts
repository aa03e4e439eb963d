export interface SliderBounds {
  minValue?: number;
  maxValue?: number;
  /** Values are multiples of it; without one they are finer the smaller they are. */
  step?: number;
  /** What plus and minus change it by; one step when absent. */
  leap?: number;
}

/** From this value on, steps are 1 and no decimals are shown. */
const COARSE = 100;

/**
 * Where along its track a slider's thumb stands for a value, and back.
 *
 * A large range gives its small values more of the track: there the value grows with the square of the
 * position.
 */
export function sliderScale({ minValue = 0, maxValue = 1, step, leap = step }: SliderBounds) {
  const [lowest, highest] = [minValue, maxValue || 1];
  const isSquare = highest > 100;
  const stepped = (value: number) => (step ? Number((Math.round(value / step) * step).toFixed(2)) : value);
  const within = (value: number) => Math.min(Math.max(stepped(value), lowest), highest);

  const valueToPosition = (value: number) =>
    isSquare ? Math.sign(value) * Math.sqrt(Math.abs(value) * highest) : value;

  return {
    /** The ends of the track. */
    start: valueToPosition(lowest),
    end: highest,
    valueToPosition,
    displayValueToValue: (position: number) =>
      within(isSquare ? Math.sign(position) * (position / highest) ** 2 * highest : position),
    /** The value after a press on plus (1) or minus (-1). */
    next: (value: number, direction: 1 | -1) => within(value + direction * (leap ?? (value >= COARSE ? 1 : 0.1))),
  };
}

/** Sums of small steps may end just below 0, which isn't shown as "-0.0". */
export const showValue = (value: number, step = 0.1) =>
  value.toFixed(value >= COARSE || step >= 1 ? 0 : 1).replace(/^-(0(\.0)?)$/, '$1');
