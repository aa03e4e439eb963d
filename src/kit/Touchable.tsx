import type { ReactNode } from 'react';
import { TouchableOpacity } from 'react-native';

import { tapProps } from './tapProps';
import { TapTarget } from './TapTarget';
import type { TapTargetProps } from './TapTarget.types';

export interface TouchableProps extends Omit<TapTargetProps, 'hitSlop'> {
  /** How far outside the view's bounds touches are still accepted. Defaults to 5 points on every side. */
  hitSlop?: TapTargetProps['hitSlop'];
  /**
   * False renders React Native's `TouchableOpacity`, which dims while it is pressed and doesn't support double taps. By
   * default, taps are handled by react-native-gesture-handler.
   */
  useGH?: boolean;
  /** The opacity while the view is pressed. Only used if `useGH` is false. */
  activeOpacity?: number;
  /**
   * False for a surface that only catches taps, such as the mask behind a sheet. Keyboard users and screen readers then
   * don't find a button there, and the content of the surface stays readable for them.
   */
  accessible?: boolean;
  children?: ReactNode;
}

/**
 * The tap target that the whole app uses. Targets can be nested: only the innermost target that accepts the tap handles
 * it. VoiceOver treats a target with an accessibility label as a single element and doesn't find buttons inside it, so
 * place other buttons beside it.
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
      // `onLongPress` is always set, because otherwise `TouchableOpacity` would call `onPress` after a long press.
      onLongPress={() => onLongPress?.({ x: 0, y: 0 })}
    />
  );
}
