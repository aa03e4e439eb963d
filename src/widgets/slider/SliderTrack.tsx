import { useLayoutEffect, useMemo, useRef } from 'react';
import { type AccessibilityActionEvent, StyleSheet, View } from 'react-native';

import { Colors } from '@/theme/Colors';

import { SlideArea } from './SlideArea';

interface Props {
  /** The position of the thumb, from 0 at the left end to 1 at the right end. */
  place: number;
  label?: string;
  /** The value as the panel shows it, for screen readers. */
  value: string;
  disabled?: boolean;
  /** Draws a very thin line with a tiny thumb, as below a video. */
  isFine?: boolean;
  onMove: (place: number) => void;
  /** Called with the final position when the user releases the thumb. */
  onRelease: (place: number) => void;
  /** Called for each press of an arrow key, and for the increment and decrement gestures of screen readers. */
  onStep: (direction: 1 | -1) => void;
}

const THUMB = 22;
/** If a touch begins closer than this to the centre of the thumb, the thumb doesn't jump to the finger. In points. */
const HOLD = 24;

const arrows: Record<string, 1 | -1> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };
const spoken: Record<string, 1 | -1> = { increment: 1, decrement: -1 };

/**
 * A slider: a thumb on a horizontal line. The thumb follows a horizontal drag that begins anywhere on the line. A tap
 * moves the thumb to the tapped position.
 */
export function SliderTrack(props: Props) {
  const { place, label, value, disabled, isFine, onStep } = props;
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));
  const width = useRef(0);
  /** The distance from the centre of the thumb to the finger that drags it, in points. */
  const held = useRef(0);
  const moved = useRef(place);

  // The listener reads `latest` only during touches, never during a render.
  const listener = useMemo(() => {
    const room = () => width.current - THUMB;
    const moveTo = (x: number) => {
      moved.current = Math.min(Math.max((x - THUMB / 2) / room(), 0), 1);
      latest.current.onMove(moved.current);
    };
    const drop = () => latest.current.onRelease(moved.current);
    return {
      take(x: number) {
        const aside = x - THUMB / 2 - latest.current.place * room();
        held.current = Math.abs(aside) < HOLD ? aside : 0;
      },
      move: (x: number) => moveTo(x - held.current),
      drop,
      tap(x: number) {
        moveTo(x);
        drop();
      },
    };
  }, []);

  const keyboard = {
    tabIndex: disabled ? -1 : 0,
    onKeyDown(event: React.KeyboardEvent) {
      const direction = arrows[event.key];
      if (!direction) return;
      event.preventDefault();
      onStep(direction);
    },
  };

  const along = `${place * 100}%` as const;
  return (
    <SlideArea
      listener={listener}
      disabled={disabled}
      {...(keyboard as object)}
      style={styles.area}
      onLayout={({ nativeEvent }) => (width.current = nativeEvent.layout.width)}
      role="slider"
      aria-label={label}
      aria-disabled={disabled}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(place * 100)}
      aria-valuetext={value}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) => onStep(spoken[nativeEvent.actionName])}
    >
      {!isFine && <View style={styles.line} />}
      <View style={styles.room}>
        <View style={[styles.line, styles.done, isFine && styles.fineLine, { right: `${100 - place * 100}%` }]} />
        <View style={[styles.thumb, isFine && styles.fineThumb, { left: along }]} />
      </View>
    </SlideArea>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, height: 40, justifyContent: 'center' },
  line: { height: 3, borderRadius: 2, backgroundColor: '#3c3e44' },
  room: { ...StyleSheet.absoluteFill, left: THUMB / 2, right: THUMB / 2, justifyContent: 'center' },
  done: { position: 'absolute', left: -THUMB / 2, backgroundColor: Colors.goldenYellow },
  fineLine: { height: 1, backgroundColor: '#ffffff70' },
  fineThumb: { width: 3, height: 3, marginLeft: -1.5, boxShadow: 'none' },
  thumb: {
    position: 'absolute',
    width: THUMB,
    height: THUMB,
    marginLeft: -THUMB / 2,
    borderRadius: THUMB / 2,
    backgroundColor: '#fff',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.5)',
  },
});
