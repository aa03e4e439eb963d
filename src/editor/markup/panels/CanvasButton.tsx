import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { outOfSight } from '@/kit/Kept';
import { outOfReach } from '@/kit/outOfReach';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';

import type { Point } from '../../layout/rotation';
import { GestureArea } from '../../workbench/gestures/GestureArea';
import { canvasName } from '../document';
import { useMarkupBench, useMarkupState } from '../MarkupBench';

/** When the tip beside the button appears and disappears, in milliseconds. */
const [tipStart, tipEnd] = [500, 3500];

/**
 * A button that selects the canvas itself. It is only shown if the user can change the canvas's size or colour, and can
 * be dragged out of the way.
 */
export function CanvasButton() {
  const adjustCanvas = useMarkupState((state) => state.document.template.adjustCanvas);
  const name = useMarkupState((state) => state.document.template.name);
  return adjustCanvas ? <Button key={name} withSize={adjustCanvas === true} /> : null;
}

function Button({ withSize }: { withSize: boolean }) {
  const bench = useMarkupBench();
  const isSelected = useMarkupState((state) => state.selectedId === canvasName);
  // While a page of the menu is open, it would cover this button.
  const isCovered = useMarkupState((state) => state.page !== undefined);
  const [hasTip, setTip] = useState(false);
  const [place, setPlace] = useState({ x: 0, y: 0 });
  /**
   * The positions at which a drag began and at which it is now. The latest one may not be rendered yet when the drag
   * ends.
   */
  const drag = useRef({ start: place, end: place });

  useEffect(() => {
    const timers = [setTimeout(() => setTip(true), tipStart), setTimeout(() => setTip(false), tipEnd)];
    return () => timers.forEach(clearTimeout);
  }, []);

  function moveBy({ x, y }: Point) {
    const { start } = drag.current;
    drag.current.end = { x: start.x + x, y: start.y + y };
    setPlace(drag.current.end);
  }

  return (
    <GestureArea
      {...outOfReach(isCovered)}
      style={[styles.place, { transform: [{ translateX: place.x }, { translateY: place.y }] }, isCovered && outOfSight]}
      onDrag={moveBy}
      onDragEnd={() => (drag.current.start = drag.current.end)}
    >
      {hasTip && (
        <View pointerEvents="none" style={styles.tip}>
          <Text maxScale={1.1} style={styles.text}>
            {withSize ? '点击设置画布颜色和尺寸' : '点击设置画布颜色'}
          </Text>
        </View>
      )}
      <Touchable
        aria-label="设置画布"
        style={styles.button}
        onPress={() => (isSelected ? bench.clearSelected() : bench.select(canvasName))}
      >
        <Icons.Ionicons name="md-browsers" size={22} color="#fff" />
      </Touchable>
    </GestureArea>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    right: 10,
    bottom: Screen.isIPhoneX ? 120 : 100,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  tip: { height: 30, justifyContent: 'center', paddingHorizontal: 10, borderRadius: 15, backgroundColor: '#000000b0' },
  text: { fontSize: 13, color: '#fff' },
  button: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: '#00000080',
  },
});
