/** A view that takes taps through the phone's gesture recognisers: of nested ones the innermost wins. */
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
 * Phones tell of a tap twice. Recognisers hear it first; React Native's own touch comes with the next frame, and asks
 * from the innermost view outwards who wants it. The tap belongs to the first target that is asked. None takes the touch
 * itself: lists put the keyboard away with it, iPhones scroll nothing inside a view that has it, and Android only when
 * the finger is quick.
 */
let hasTarget = false;

/** Takes only what its content leaves. On Android a recogniser would take the taps on switches as well. */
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
  /** React Native's touch has gone into it and found somebody there, such as a link in a text or another target. */
  const isTaken = useRef(false);

  const takesDouble = onDoublePress !== undefined;
  const takesLong = onLongPress !== undefined;
  const slop = JSON.stringify(hitSlop);

  // The recognisers live as long as the same callbacks are given; each drawing only renews `latest`,
  // which they read when a finger comes, never while drawing.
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
        // VoiceOver finds no picture, unless it is told that this is one thing.
        accessible={!Screen.isAndroid && isNamed}
        role={isNamed && view.accessible !== false ? 'button' : undefined}
        {...view}
        // iPhones ask the view alone how far it reaches.
        hitSlop={takesLong ? undefined : hitSlop}
        {...asked}
      />
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // An edge that nobody sees: Android's recognisers find what lies below a view without any.
  surface: { outlineStyle: 'solid', outlineWidth: 0 },
});
