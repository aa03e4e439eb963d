/**
 * A view that handles taps with the gesture recognisers of react-native-gesture-handler. If such views are nested, the
 * innermost handles the tap.
 */
import { useLayoutEffect, useMemo, useRef } from 'react';
import { type GestureResponderEvent, type NativeTouchEvent, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { besideColumn } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { isSecondTap, noteTap } from './quickTaps';
import { longPress, tapLimits } from './tapLimits';
import { tapProps } from './tapProps';
import type { TapTargetProps } from './TapTarget.types';
import { useTaps } from './useTaps';

export function TapTarget(props: TapTargetProps) {
  const { accessible, onDoublePress, onLongPress } = props;
  const isSurface = accessible === false && !onDoublePress && !onLongPress;
  return Screen.isAndroid && isSurface ? <Surface {...props} /> : <Recogniser {...props} />;
}

/**
 * Whether a tap target has already claimed the current touch.
 *
 * Phones report each tap twice. The gesture recognisers receive it first. In the next frame, React Native's own
 * responder system asks all views from the innermost outwards whether they want the touch, and the first tap target
 * that is asked claims it. No tap target becomes the responder, though: scroll views must be the responder to close the
 * keyboard; on iOS, nothing inside a responder can be scrolled, and on Android only by fast swipes.
 */
let hasTarget = false;

/**
 * Handles only the taps that its content doesn't handle. It uses no gesture recogniser, because on Android a recogniser
 * would also take the taps on switches inside the surface.
 */
function Surface({ onPress, everyTap, style, ...view }: TapTargetProps) {
  const { onPress: press } = tapProps(() => onPress?.(), everyTap);
  const start = useRef<NativeTouchEvent>(undefined);

  function ask({ nativeEvent }: GestureResponderEvent) {
    start.current = hasTarget ? undefined : nativeEvent;
    hasTarget = true;
    return false;
  }
  function end(event: GestureResponderEvent) {
    if (start.current && isTap(start.current, event.nativeEvent)) press(event);
    start.current = undefined;
  }
  return (
    <View
      {...view}
      style={[styles.surface, style]}
      onStartShouldSetResponderCapture={() => (hasTarget = false)}
      onStartShouldSetResponder={ask}
      onTouchEnd={end}
    />
  );
}

function isTap(start: NativeTouchEvent, end: NativeTouchEvent) {
  const { duration, distance } = tapLimits({});
  return (
    start.touches.length === 1 &&
    end.touches.length === 0 &&
    end.timestamp - start.timestamp <= duration &&
    Math.hypot(end.pageX - start.pageX, end.pageY - start.pageY) <= distance
  );
}

function Recogniser(props: TapTargetProps) {
  const { onPress, onDoublePress, onLongPress, everyTap, hitSlop, ...view } = props;
  const taps = useTaps(props);
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));
  /**
   * Whether something inside this target handles the current touch, such as a link in a text or another tap target.
   * React Native's responder system determines this.
   */
  const isTaken = useRef(false);

  const takesDouble = onDoublePress !== undefined;
  const takesLong = onLongPress !== undefined;
  const slop = JSON.stringify(hitSlop);

  // The recognisers are only created again if the kinds of gestures or the hit slop change. Each render updates
  // `latest`, which the recognisers read when a touch begins, never during a render.
  /* eslint-disable react-hooks/refs */
  const gesture = useMemo(() => {
    const limits = tapLimits({ onLongPress: takesLong });
    let [pointers, isSecond] = [0, false];
    const tap = Gesture.Tap()
      .maxDuration(limits.duration)
      .maxDistance(limits.distance)
      .onBegin(({ numberOfPointers, absoluteX: x, absoluteY: y }) => {
        isTaken.current = false;
        pointers = numberOfPointers;
        isSecond = isSecondTap({ x, y });
        taps.begin();
      })
      .onStart(({ numberOfPointers, absoluteX: x, absoluteY: y }) => {
        if (isTaken.current || isSecond || Math.max(pointers, numberOfPointers) > 1) return;
        noteTap({ x, y }, takesDouble || latest.current.everyTap);
        taps.end();
      });
    if (!takesLong) return tap.hitSlop(JSON.parse(slop));

    const hold = Gesture.LongPress()
      .minDuration(longPress.duration)
      .maxDistance(longPress.distance)
      .hitSlop(JSON.parse(slop))
      .shouldCancelWhenOutside(!takesDouble)
      .onStart(({ absoluteX, absoluteY }) =>
        latest.current.onLongPress?.({ x: absoluteX - besideColumn(), y: absoluteY }),
      );
    return Gesture.Race(hold, tap);
  }, [takesDouble, takesLong, slop, taps]);
  /* eslint-enable react-hooks/refs */

  const asked: object = {
    onStartShouldSetResponderCapture() {
      isTaken.current = true;
      hasTarget = false;
    },
    onStartShouldSetResponder() {
      isTaken.current = hasTarget;
      hasTarget = true;
    },
  };

  const isNamed = (view['aria-label'] ?? view.accessibilityLabel) !== undefined;
  return (
    <GestureDetector gesture={gesture}>
      <View
        collapsable={false}
        // VoiceOver skips a button that only contains a picture unless the button is `accessible`.
        accessible={!Screen.isAndroid && isNamed}
        role={isNamed && view.accessible !== false ? 'button' : undefined}
        {...view}
        // On iOS, touches beside the view only reach its recognisers if the view itself has a hit slop
        // (`RCTViewComponentView.mm`).
        hitSlop={takesLong ? undefined : hitSlop}
        {...asked}
      />
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // An invisible outline. Android's gesture recognisers ignore views without an outline or background and find the
  // views behind them (`GestureHandlerOrchestrator.kt`).
  surface: { outlineStyle: 'solid', outlineWidth: 0 },
});
