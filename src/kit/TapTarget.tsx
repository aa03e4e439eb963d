/** A view that takes taps through the phone's gesture recognisers: of nested ones the innermost wins. */
import { useLayoutEffect, useMemo, useRef } from 'react';
import { Pressable, View } from 'react-native';
import { Gesture, GestureDetector, type GestureType, type TapGesture } from 'react-native-gesture-handler';

import { besideColumn } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { isSecondTap, noteTap } from './quickTaps';
import { longPress, tapLimits } from './tapLimits';
import { tapProps } from './tapProps';
import type { TapTargetProps } from './TapTarget.types';

export function TapTarget(props: TapTargetProps) {
  const { accessible, onDoublePress, onLongPress } = props;
  const isSurface = accessible === false && !onDoublePress && !onLongPress;
  return Screen.isAndroid && isSurface ? <Surface {...props} /> : <Recogniser {...props} />;
}

/**
 * Takes only what its content leaves. On Android a recogniser would take the taps on links in texts and on
 * switches as well.
 */
function Surface({ onPress, ...view }: TapTargetProps) {
  // A long hold is no tap.
  return <Pressable {...view} focusable={false} {...tapProps(() => onPress?.())} onLongPress={() => undefined} />;
}

function Recogniser(props: TapTargetProps) {
  const { onPress, onDoublePress, onLongPress, everyTap, hitSlop, ...view } = props;
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));

  const takesDouble = onDoublePress !== undefined;
  const takesLong = onLongPress !== undefined;
  const slop = JSON.stringify(hitSlop);

  // The recognisers live as long as the same callbacks are given; each drawing only renews `latest`,
  // which they read when a finger comes, never while drawing.
  /* eslint-disable react-hooks/refs */
  const gesture = useMemo(() => {
    const limits = tapLimits({ onDoublePress: takesDouble, onLongPress: takesLong });
    const answered = (tap: TapGesture, answer: () => void) => {
      let [pointers, isSecond] = [0, false];
      return tap
        .onBegin(({ numberOfPointers, absoluteX: x, absoluteY: y }) => {
          pointers = numberOfPointers;
          isSecond = isSecondTap({ x, y });
        })
        .onStart(({ numberOfPointers, absoluteX: x, absoluteY: y }) => {
          if (isSecond || Math.max(pointers, numberOfPointers) > 1) return;
          noteTap({ x, y }, takesDouble || latest.current.everyTap);
          answer();
        });
    };
    const tap = answered(Gesture.Tap(), () => latest.current.onPress?.())
      .maxDuration(limits.duration)
      .maxDistance(limits.distance);
    if (!takesLong) tap.hitSlop(JSON.parse(slop));

    const gestures: GestureType[] = [tap];
    if (takesDouble) {
      gestures.unshift(answered(Gesture.Tap(), () => latest.current.onDoublePress?.()).numberOfTaps(2));
    }
    if (takesLong) {
      const hold = Gesture.LongPress()
        .minDuration(longPress.duration)
        .maxDistance(longPress.distance)
        .hitSlop(JSON.parse(slop))
        .shouldCancelWhenOutside(!takesDouble)
        .onStart(({ absoluteX, absoluteY }) =>
          latest.current.onLongPress?.({ x: absoluteX - besideColumn(), y: absoluteY }),
        );
      return Gesture.Race(hold, Gesture.Exclusive(...gestures));
    }
    return Gesture.Exclusive(...gestures);
  }, [takesDouble, takesLong, slop]);
  /* eslint-enable react-hooks/refs */

  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} {...view} />
    </GestureDetector>
  );
}
