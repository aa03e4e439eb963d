/** A view that takes taps through the phone's gesture recognisers: of nested ones the innermost wins. */
import { useLayoutEffect, useMemo, useRef } from 'react';
import { Pressable, View } from 'react-native';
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
 * from the innermost view outwards who wants it. Here it has asked a recogniser, whose tap that is. No recogniser takes
 * the touch itself: lists put the keyboard away with it, and iPhones scroll nothing inside a view that has it.
 */
let isRecognised = false;

/** Takes only what its content leaves. On Android a recogniser would take the taps on switches as well. */
function Surface({ onPress, ...view }: TapTargetProps) {
  const press = tapProps(() => onPress?.());
  return (
    <Pressable
      {...view}
      focusable={false}
      onStartShouldSetResponderCapture={() => (isRecognised = false)}
      onPress={(event) => isRecognised || press.onPress(event)}
      // A long hold is no tap.
      onLongPress={() => undefined}
    />
  );
}

function Recogniser(props: TapTargetProps) {
  const { onPress, onDoublePress, onLongPress, everyTap, hitSlop, ...view } = props;
  const taps = useTaps(props);
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));
  /** React Native's touch has gone into it and found somebody there, such as a link in a text. */
  const isTaken = useRef(false);

  const takesDouble = onDoublePress !== undefined;
  const takesLong = onLongPress !== undefined;
  const slop = JSON.stringify(hitSlop);

  // The recognisers live as long as the same callbacks are given; each drawing only renews `latest`,
  // which they read when a finger comes, never while drawing.
  /* eslint-disable react-hooks/refs */
  const gesture = useMemo(() => {
    const limits = tapLimits({ onDoublePress: takesDouble, onLongPress: takesLong });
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

  // It only listens, and wants the touch for itself neither on its way in nor on its way out.
  const asked: object = {
    onStartShouldSetResponderCapture: () => void (isTaken.current = true),
    onStartShouldSetResponder() {
      isTaken.current = false;
      isRecognised = true;
    },
  };

  return (
    <GestureDetector gesture={gesture}>
      <View
        collapsable={false}
        // VoiceOver finds no picture, unless it is told that this is one thing.
        accessible={!Screen.isAndroid && (view['aria-label'] ?? view.accessibilityLabel) !== undefined}
        {...view}
        // iPhones ask the view alone how far it reaches.
        hitSlop={takesLong ? undefined : hitSlop}
        {...asked}
      />
    </GestureDetector>
  );
}
