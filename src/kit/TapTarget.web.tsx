/**
 * A view that handles taps in browsers, by mouse, touch, keyboard or screen reader. It listens to click events, which
 * bubble from the innermost view to the first target that handles them. A click is the last event of a tap, so when the
 * tap closes an overlay, no further event of the same tap reaches the views behind it.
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
    // If a target on this surface has refused the tap because it was too slow, the surface must not handle the tap
    // either.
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
    // In ARIA, tabs and options can be "selected", and buttons "pressed".
    [view.role ? 'aria-selected' : 'aria-pressed']: isOn,
    ...(isButton && { ref: makeButton, tabIndex: 0, onKeyDown: answerKey }),
  };
  return <View {...(browserProps as object)} {...view} style={[isButton && styles.button, style]} />;
}

/**
 * Sets the attribute directly, because react-native-web renders a `role` prop as a `<button>` element, which can't
 * contain other buttons (`propsToAccessibilityComponent.js`).
 */
function makeButton(element: HTMLElement | null) {
  if (!element?.hasAttribute('role')) element?.setAttribute('role', 'button');
}

const styles = StyleSheet.create({
  button: { cursor: 'pointer', touchAction: 'manipulation', userSelect: 'none' } as object,
});
