import { type RefObject, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';

/** How long a bubble is visible, in milliseconds. */
const lifeTime = 3000;
/**
 * The height that a bubble with two lines needs above its icon, in points. If there is less space, the bubble is shown
 * below the icon.
 */
const room = 70;

interface Shown {
  text: string;
  /** The horizontal centre and the top and bottom edges of the icon, relative to `area`. */
  x: number;
  top: number;
  bottom: number;
  areaHeight: number;
}

/**
 * Shows a short text in a bubble that points at a tapped icon and disappears after a few seconds. Each tap replaces the
 * previous bubble.
 */
export function useBubble() {
  const area = useRef<View>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [shown, setShown] = useState<Shown>();
  useEffect(() => () => clearTimeout(timer.current), []);

  function show(text: string, icon: RefObject<View | null>) {
    area.current?.measureInWindow((left, above, _width, areaHeight) =>
      icon.current?.measureInWindow((x, y, width, height) => {
        setShown({ text, x: x - left + width / 2, top: y - above, bottom: y - above + height, areaHeight });
        clearTimeout(timer.current);
        timer.current = setTimeout(() => setShown(undefined), lifeTime);
      }),
    );
  }
  /** `area` is the ref of the view that fills the screen's body, and `bubble` has to be the last child of that view. */
  return { area, show, bubble: shown && <Bubble {...shown} /> };
}

function Bubble({ text, x, top, bottom, areaHeight }: Shown) {
  const isBelow = top < room;
  const pointer = <View style={[styles.pointer, { marginLeft: x - edge - 7 }, isBelow ? styles.up : styles.down]} />;
  return (
    <View style={[styles.band, isBelow ? { top: bottom + 2 } : { bottom: areaHeight - top + 2 }]} pointerEvents="none">
      {isBelow && pointer}
      <View role="status" style={styles.box}>
        <Text style={styles.text}>{text}</Text>
      </View>
      {!isBelow && pointer}
    </View>
  );
}

const edge = 20;
const ground = '#4a4b50';

const styles = StyleSheet.create({
  band: { position: 'absolute', left: edge, right: edge, alignItems: 'flex-start' },
  box: { paddingVertical: 8, paddingHorizontal: 10, borderRadius: 6, backgroundColor: ground },
  text: { fontSize: 15, lineHeight: 20, textAlign: 'center', color: '#fff' },
  pointer: {
    width: 0,
    height: 0,
    borderLeftWidth: 7,
    borderRightWidth: 7,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
  },
  up: { borderBottomWidth: 7, borderBottomColor: ground },
  down: { borderTopWidth: 7, borderTopColor: ground },
});
