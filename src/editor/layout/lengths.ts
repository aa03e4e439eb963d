import { deepCopy } from '@/templates/plainRecords';

import type { StyleRecord } from '../document/types';

// prettier-ignore
const lengths = [
  'width', 'height', 'minHeight',
  'margin', 'marginLeft', 'marginRight', 'marginTop', 'marginBottom', 'marginHorizontal', 'marginVertical',
  'padding', 'paddingLeft', 'paddingRight', 'paddingTop', 'paddingBottom', 'paddingHorizontal', 'paddingVertical',
  'borderRadius', 'borderTopLeftRadius', 'borderTopRightRadius', 'borderBottomLeftRadius', 'borderBottomRightRadius',
  'borderWidth', 'fontSize', 'left', 'right', 'top', 'bottom',
];

/** A copy of the style in which all lengths are this many times smaller. */
export function divideLengths(style: StyleRecord, divisor: number): StyleRecord {
  const divided = deepCopy(style);
  const divide = (record: StyleRecord, keys: string[]) => {
    for (const key of keys) if (typeof record[key] === 'number') record[key] /= divisor;
  };
  divide(divided, lengths);
  if (divided.position && typeof divided.position === 'object') divide(divided.position, ['x', 'y', 'bottom', 'right']);
  return divided;
}
