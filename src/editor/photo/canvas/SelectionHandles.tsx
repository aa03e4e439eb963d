/** The handles around the selected component: delete, more, and turn. They lie over the canvas, not in it. */
import { memo, useCallback, useRef, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import close from '~assets/images/photo_close.png';
import edit from '~assets/images/photo_edit.png';
import turn from '~assets/images/photo_rotate.png';

import type { PositionReport } from '../../component';
import { GestureArea } from '../../frame/gestures/GestureArea';
import calculateRotatedCorners, { draggedAngle, type Point } from '../../layout/rotation';
import { ActionsMenu } from './ActionsMenu';
import type { CanvasEditor } from './CanvasEditor';
import { useCanvas } from './CanvasStore';

/**
 * Nothing is shown between a selection and the first report of the component's place, because
 * selecting clears the position. The key gives each component a fresh box, so an open menu or a
 * half-finished angle doesn't pass to the next one.
 */
export function SelectionHandles({ canvas }: { canvas: CanvasEditor }) {
  const position = useCanvas(canvas, (state) => state.position);
  return position ? <SelectedBox key={position.component.id} position={position} /> : null;
}

function SelectedBox({ position }: { position: PositionReport }) {
  const [showActionsMenu, setActionsMenu] = useState(false);
  // Keeps its identity between renders, since a new function would make the memoised handles
  // render again.
  const showActions = useCallback(() => setActionsMenu(true), []);

  const { width, height, rotate, canvasScale } = position;
  // Left and top are divided by this to get points on the screen: with a pixel ratio of 3 and a
  // scale of 0.5 it is 6, so a left of 600 becomes 100. Width and height are used as they come.
  const density = Screen.pixelRatio / canvasScale;
  const [left, top] = [position.left / density, position.top / density];
  // The corner after turning, in the same coordinates as the box, for the menu to be placed by.
  const { topRight } = calculateRotatedCorners({ x: left, y: top }, { x: left + width, y: top + height }, rotate);

  return (
    <>
      <View pointerEvents="box-none" style={[styles.box, { transform: [{ translateX: left }, { translateY: top }] }]}>
        <Handles
          width={width}
          height={height}
          rotate={rotate}
          onDelete={position.onDelete}
          onRotate={position.onRotate}
          onShowActions={showActions}
        />
      </View>
      {showActionsMenu && <ActionsMenu position={position} corner={topRight} onHide={() => setActionsMenu(false)} />}
    </>
  );
}

/**
 * Left and top are left out on purpose: with them, every movement of the component would change
 * the props and defeat the memo.
 */
interface HandlesProps extends Pick<PositionReport, 'width' | 'height' | 'rotate' | 'onDelete' | 'onRotate'> {
  onShowActions: () => void;
}

/** They are drawn from the box's corner: a drag moves them as they are. */
const Handles = memo(function Handles({ width, height, rotate, onDelete, onRotate, onShowActions }: HandlesProps) {
  /** While the component is being turned. The gesture can end before its last angle is drawn. */
  const [angle, setAngle] = useState<number>();
  // Kept beside the state because the end of the gesture needs the latest angle at once, while the
  // state only has it after the next render.
  const lastAngle = useRef(rotate);
  // An angle of 0 is a valid turn and is kept; only undefined falls back to the reported one.
  const corners = calculateRotatedCorners({ x: 0, y: 0 }, { x: width, y: height }, angle ?? rotate);

  function turnBy(distance: Point) {
    lastAngle.current = draggedAngle({ width, height }, rotate, distance);
    setAngle(lastAngle.current);
    onRotate(lastAngle.current);
  }

  // Hands the corners back to the reported angle, then reports the last angle once more, with true
  // to mark the end of the turn.
  function endTurn() {
    setAngle(undefined);
    onRotate(lastAngle.current, true);
  }

  return (
    <>
      <Touchable aria-label="删除" style={[styles.handle, at(corners.topLeft)]} onPress={onDelete}>
        <Picture source={close} />
      </Touchable>
      <Touchable aria-label="更多" style={[styles.handle, at(corners.topRight)]} onPress={onShowActions}>
        <Picture source={edit} />
      </Touchable>
      <GestureArea style={[styles.handle, at(corners.bottomRight)]} onDrag={turnBy} onDragEnd={endTurn}>
        {/* A tap on it must not reach the canvas, which would end the selection. */}
        <Touchable aria-label="旋转" onPress={() => undefined}>
          <Picture source={turn} />
        </Touchable>
      </GestureArea>
    </>
  );
});

/**
 * Takes no touches itself, so that they go to the handle around it.
 */
const Picture = ({ source }: { source: ImageSourcePropType }) => (
  <View pointerEvents="none">
    <Image source={source} style={styles.picture} />
  </View>
);

/**
 * Half the side of a handle, in points; it both rounds the handle and centres it.
 */
const radius = 10;

/**
 * Puts the centre of a handle on the corner: a corner at 100, 40 moves it to 90, 30.
 */
const at = ({ x, y }: Point) => ({ transform: [{ translateX: x - radius }, { translateY: y - radius }] });

const styles = StyleSheet.create({
  box: { position: 'absolute', left: 0, top: 0 },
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
