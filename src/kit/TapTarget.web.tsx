/**
 * A view that takes taps in a browser, by mouse, finger, keyboard or screen reader. Taps are clicks,
 * which climb from the innermost view and end at the first target that takes them; and a click comes
 * last of all, so that what a tap closes can't uncover something else to the same tap.
 */
import { StyleSheet, View } from 'react-native';

import { tapLimits } from './tapLimits';
import { awaitLongPress, isTap, ownControls, tapData } from './tapPress.web';
import { slopData } from './tapSlop.web';
import type { TapTargetProps } from './TapTarget.types';
import { useTaps } from './useTaps';

export function TapTarget(props: TapTargetProps) {
  const { onPress, onDoublePress, onLongPress, everyTap, hitSlop, accessible, style, ...others } = props;
  const { 'aria-selected': isOn, ...view } = others;
  const taps = useTaps(props);

  function answerClick(event: React.MouseEvent<HTMLElement>) {
    const touched = event.target as Element;
    if (event.currentTarget.contains(touched.closest(ownControls)) || !isTap(event.nativeEvent, tapLimits(props)))
      return;
    // What lies on a surface may have refused the tap as too slow.
    if (accessible === false && touched.closest('[data-taps]') !== event.currentTarget) return;
    event.stopPropagation();
    taps.end();
  }

  function answerKey(event: React.KeyboardEvent) {
    if (event.target !== event.currentTarget || event.repeat || !['Enter', ' '].includes(event.key)) return;
    event.preventDefault();
    event.stopPropagation();
    onPress?.();
  }

  const isButton = accessible !== false && Boolean(onPress || onDoublePress || onLongPress);
  const browserProps = {
    onClick: answerClick,
    onPointerDown: onLongPress && (() => awaitLongPress(onLongPress)),
    dataSet: { ...tapData(everyTap || onDoublePress !== undefined), ...(!onLongPress && slopData(hitSlop)) },
    // To browsers a tab or an option is selected, and a button pressed.
    [view.role ? 'aria-selected' : 'aria-pressed']: isOn,
    ...(isButton && { ref: makeButton, tabIndex: 0, onKeyDown: answerKey }),
  };
  return <View {...(browserProps as object)} {...view} style={[isButton && styles.button, style]} />;
}

/** Set by hand: a `role` prop would make a button element, which can't hold another one. */
function makeButton(element: HTMLElement | null) {
  if (!element?.hasAttribute('role')) element?.setAttribute('role', 'button');
}

const styles = StyleSheet.create({
  button: { cursor: 'pointer', touchAction: 'manipulation', userSelect: 'none' } as object,
});
