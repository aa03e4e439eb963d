import type { ReactNode } from 'react';
import { TouchableOpacity } from 'react-native';

import { tapProps } from './tapProps';
import { TapTarget } from './TapTarget';
import type { TapTargetProps } from './TapTarget.types';

export interface TouchableProps extends Omit<TapTargetProps, 'hitSlop'> {
  /** 5 points on every side when absent. */
  hitSlop?: TapTargetProps['hitSlop'];
  /** False: the plain touchable that dims while pressed, without double taps. */
  useGH?: boolean;
  /** With `useGH` false: the opacity while pressed. */
  activeOpacity?: number;
  /**
   * False for a surface that only catches taps, such as the mask behind a sheet: it is then no button
   * to the keyboard and to screen readers, and what lies on it stays readable.
   */
  accessible?: boolean;
  children?: ReactNode;
}

/**
 * The tap target of the whole app. Targets may be nested: a tap goes to the innermost one that takes
 * it, and those around it stay silent. One with a name is a single thing to VoiceOver, which finds nothing in it: other
 * buttons stand beside it.
 */
export function Touchable({ useGH, activeOpacity, hitSlop, ...props }: TouchableProps) {
  const slop = hitSlop ?? 5;
  if (useGH !== false) return <TapTarget hitSlop={slop} {...props} />;

  const { onDoublePress, everyTap, onPress, onLongPress, ...view } = props;
  return (
    <TouchableOpacity
      role="button"
      {...view}
      activeOpacity={activeOpacity || 0.9}
      hitSlop={slop}
      {...tapProps(() => onPress?.(), everyTap)}
      // Always given, so that a long hold never ends as a press.
      onLongPress={() => onLongPress?.({ x: 0, y: 0 })}
    />
  );
}
