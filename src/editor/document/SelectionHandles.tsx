/** The handles around the selected component: delete, more, and turn. They lie over the canvas, not in it. */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import close from '~assets/images/photo_close.png';
import edit from '~assets/images/photo_edit.png';
import turn from '~assets/images/photo_rotate.png';

import { ActionsMenu } from './ActionsMenu';
import type { CanvasEditor } from './canvas/CanvasEditor';
import { useCanvas } from './canvas/useCanvas';
import { GestureArea } from './gestures/GestureArea';
import calculateRotatedCorners, { draggedAngle, type Point } from './rotation';
import type { PositionReport } from './types';

/**
 * Nothing is drawn until a position has been reported. The key gives another component fresh
 * `Handles`, so a half-finished turn or an open menu doesn't pass on to it.
 */
export function SelectionHandles({ canvas }: { canvas: CanvasEditor }) {
  const position = useCanvas(canvas, (state) => state.position);
  return position ? <Handles key={position.component.id} {...position} /> : null;
}

function Handles(position: PositionReport) {
  const { rotate, width, height, onDelete, onRotate } = position;
  /** While the component is being turned. */
  const [angle, setAngle] = useState<number>();
  const [showActionsMenu, setActionsMenu] = useState(false);

  // Document pixels in a point of the screen. `left` and `top` come in document pixels, `width`
  // and `height` in points already, so only the first two are divided: at a pixel ratio of 2 and a
  // scale of 0.5, a `left` of 100 becomes 25.
  const density = Screen.pixelRatio / position.templateScale;
  const [left, top] = [position.left / density, position.top / density];
  const corners = calculateRotatedCorners({ x: left, y: top }, { x: left + width, y: top + height }, angle ?? rotate);

  // Reckons from the `rotate` of the report, not from the last `angle`, and passes the result on
  // without `final`, as a preview.
  function turnBy(distance: Point) {
    const turned = draggedAngle({ width, height }, rotate, distance);
    setAngle(turned);
    onRotate(turned);
  }

  function endTurn() {
    // A touch that never turned the component must not record an angle.
    if (angle === undefined) return;
    // From here on the corners follow the reported `rotate` again.
    setAngle(undefined);
    onRotate(angle, true);
  }

  return (
    <>
      <Touchable aria-label="删除" style={[styles.handle, at(corners.topLeft)]} onPress={onDelete}>
        <Picture source={close} />
      </Touchable>
      <Touchable aria-label="更多" style={[styles.handle, at(corners.topRight)]} onPress={() => setActionsMenu(true)}>
        <Picture source={edit} />
      </Touchable>
      <GestureArea style={[styles.handle, at(corners.bottomRight)]} onDrag={turnBy} onDragEnd={endTurn}>
        {/* A tap on it must not reach the canvas, which would end the selection. */}
        <Touchable aria-label="旋转" onPress={() => undefined}>
          <Picture source={turn} />
        </Touchable>
      </GestureArea>
      {showActionsMenu && <ActionsMenu position={position} corner={corners.topRight} onHide={() => setActionsMenu(false)} />}
    </>
  );
}

/**
 * The picture takes no touches itself, so they go to the handle around it.
 */
const Picture = ({ source }: { source: ImageSourcePropType }) => (
  <View pointerEvents="none">
    <Image source={source} style={styles.picture} />
  </View>
);

const radius = 10;

/**
 * Shifts a handle by its radius so that its centre lies on the corner: a corner at x 25 gives a
 * shift of 15.
 */
const at = ({ x, y }: Point) => ({ transform: [{ translateX: x - radius }, { translateY: y - radius }] });

const styles = StyleSheet.create({
  handle: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: 2 * radius,
    height: 2 * radius,
    borderRadius: radius,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.goldenYellow,
  },
  picture: { width: 22, height: 22 },
});
