import { deepCopy } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';

// prettier-ignore
const lengths = [
  'width', 'height', 'minHeight',
  'margin', 'marginLeft', 'marginRight', 'marginTop', 'marginBottom', 'marginHorizontal', 'marginVertical',
  'padding', 'paddingLeft', 'paddingRight', 'paddingTop', 'paddingBottom', 'paddingHorizontal', 'paddingVertical',
  'borderRadius', 'borderTopLeftRadius', 'borderTopRightRadius', 'borderBottomLeftRadius', 'borderBottomRightRadius',
  'borderWidth', 'fontSize', 'left', 'right', 'top', 'bottom',
];

/** Returns a copy of the style with all its lengths divided by `divisor`. */
export function divideLengths<Values extends object>(style: Values, divisor: number): Values {
  const divided: Record<string, any> = deepCopy(style);
  const divide = (record: Record<string, any>, keys: string[]) => {
    for (const key of keys) if (typeof record[key] === 'number') record[key] /= divisor;
  };
  divide(divided, lengths);
  if (divided.position && typeof divided.position === 'object') divide(divided.position, ['x', 'y', 'bottom', 'right']);
  return divided as Values;
}

/**
 * Removes the rounding error of a calculation: 0.9999999999999999 becomes 1. Markup reads most lengths as integers, and
 * would cut that off to 0. Values that really have many decimals stay as they are, so that calculating back restores the
 * earlier value.
 */
export function withoutRoundingError(value: number): number {
  const rounded = Number(value.toFixed(6));
  return Math.abs(value - rounded) < 1e-9 ? rounded : value;
}

/** Converts a style from document pixels to points. */
export const inPoints = <Values extends object>(style?: Values | null): Values =>
  divideLengths(style ?? ({} as Values), Screen.pixelRatio);
