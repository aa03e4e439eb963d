/**
 * The handles around the selected component, which delete, rotate and resize it and open a menu. They are rendered on
 * top of the canvas, not inside it.
 */
import { memo, useCallback, useRef, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import close from '~assets/images/photo_close.png';
import edit from '~assets/images/photo_edit.png';
import turn from '~assets/images/photo_rotate.png';

import { reachableBox } from '../layout/boxGeometry';
import calculateRotatedCorners, { calculateRotate, type Corners, draggedAngle, type Point } from '../layout/rotation';
import { ActionsMenu, type MenuAction } from './ActionsMenu';
import { useBench, useBenchState } from './bench';
import { GestureArea } from './gestures/GestureArea';
import type { SelectedBox as Box, Side, Workbench } from './Workbench';

interface Props {
  /** Returns additional menu actions for a component. */
  actionsFor?: (id: Box['id']) => MenuAction[];
}

export function SelectionHandles({ actionsFor }: Props) {
  const box = useBenchState((state) => state.box);
  return box ? <SelectedBox key={box.id} box={box} actionsFor={actionsFor} /> : null;
}

function SelectedBox({ box, actionsFor }: Props & { box: Box }) {
  const bench = useBench();
  const [showActionsMenu, setActionsMenu] = useState(false);
  const showActions = useCallback(() => setActionsMenu(true), []);

  const { id, rotate } = box;
  const density = bench.density();
  const reachable = reachableBox(
    box,
    { width: box.width / density, height: box.height / density },
    density,
    bench.sidesOf(id).length > 0,
  );
  const { width, height } = reachable;
  const [left, top] = [reachable.left / density, reachable.top / density];
  /**
   * The position of the component before a drag. During a drag the view around the handles moves, and the handles
   * needn't re-render.
   */
  const [rest, setRest] = useState({ left, top });
  if (!box.isDragging && (rest.left !== left || rest.top !== top)) setRest({ left, top });

  function menuCorner(): Point {
    const { topRight } = cornersInSight(bench, { ...rest, width, height }, rotate);
    return { x: left + topRight.x, y: top + topRight.y };
  }

  return (
    <>
      <View pointerEvents="box-none" style={[styles.box, { transform: [{ translateX: left }, { translateY: top }] }]}>
        <Handles id={id} {...rest} width={width} height={height} rotate={rotate} onShowActions={showActions} />
      </View>
      {showActionsMenu && (
        <ActionsMenu id={id} actions={actionsFor?.(id)} corner={menuCorner()} onHide={() => setActionsMenu(false)} />
      )}
    </>
  );
}

/** The free space above every canvas in points, in addition to `canvasTop()`. */
const roomAbove = 15;

/** The position and size of a component on the canvas, in points. */
interface Place extends Pick<Box, 'width' | 'height'> {
  left: number;
  top: number;
}

/**
 * Returns the corners of a component relative to its own top left corner. Corners outside the screen are moved to its
 * edge, because the user couldn't reach their handles otherwise.
 */
function cornersInSight(bench: Workbench, { left, top, width, height }: Place, rotate: number): Corners {
  const canvas = bench.size();
  const density = bench.density();
  const beside = (Screen.width - canvas.width / density) / 2 - radius;
  const below = bench.canvasTop();
  const above = below + roomAbove - radius;
  const keep = (place: number, from: number, to: number) => Math.min(Math.max(place, from), to);
  const inSight = ({ x, y }: Point) => ({
    x: keep(x, -beside - left, canvas.width / density + beside - left),
    y: keep(y, -above - top, canvas.height / density + below - top),
  });
  const { topLeft, topRight, bottomLeft, bottomRight } = calculateRotatedCorners(
    { x: 0, y: 0 },
    { x: width, y: height },
    rotate,
  );
  return {
    topLeft: inSight(topLeft),
    topRight: inSight(topRight),
    bottomLeft: inSight(bottomLeft),
    bottomRight: inSight(bottomRight),
  };
}

interface HandlesProps extends Place, Pick<Box, 'id' | 'rotate'> {
  onShowActions: () => void;
}

/** The handles are positioned relative to the component, so that they don't re-render while it is dragged. */
const Handles = memo(function Handles({ id, rotate, onShowActions, ...place }: HandlesProps) {
  const bench = useBench();
  /** The angle while the user rotates the component, otherwise undefined. */
  const angle = useBenchState((state) => state.movement?.rotate);
  /** The latest angle. The gesture can end before its last change has been rendered. */
  const lastAngle = useRef(rotate);
  // Re-renders the handles when a menu opens or closes, because the space above the canvas changes.
  useBenchState(() => bench.canvasTop());
  const corners = cornersInSight(bench, place, angle ?? rotate);

  function turnBy(distance: Point) {
    const { x, y } = cornersInSight(bench, place, rotate).bottomRight;
    lastAngle.current = draggedAngle({ x: x - place.width / 2, y: y - place.height / 2 }, rotate, distance);
    bench.turn(id, lastAngle.current, false);
  }

  return (
    <>
      {bench.canRemove(id) && (
        <Touchable aria-label="删除" style={[styles.handle, at(corners.topLeft)]} onPress={() => bench.askToRemove(id)}>
          <Picture source={close} />
        </Touchable>
      )}
      <Touchable aria-label="更多" style={[styles.handle, at(corners.topRight)]} onPress={onShowActions}>
        <Picture source={edit} />
      </Touchable>
      {bench.canMove(id) && (
        <GestureArea
          style={[styles.grip, at(corners.bottomRight)]}
          onDrag={turnBy}
          onDragEnd={() => bench.turn(id, lastAngle.current, true)}
        >
          {/* A tap on the rotation handle must not reach the canvas, which would clear the selection. */}
          <Touchable aria-label="旋转" style={circle} onPress={() => undefined}>
            <Picture source={turn} />
          </Touchable>
        </GestureArea>
      )}
      {bench.sidesOf(id).map((side) => (
        <SideHandle
          key={side}
          id={id}
          side={side}
          rotate={rotate}
          style={at(middle(corners.bottomRight, side === 'width' ? corners.topRight : corners.bottomLeft))}
        />
      ))}
    </>
  );
});

interface SideHandleProps extends Pick<HandlesProps, 'id' | 'rotate'> {
  side: Side;
  style: ViewStyle;
}

function SideHandle({ id, side, rotate, style }: SideHandleProps) {
  const bench = useBench();
  /** The latest distance of the drag. The gesture can end before its last change has been rendered. */
  const distance = useRef(0);
  function pull(moved: Point) {
    const { x, y } = calculateRotate(moved, rotate);
    distance.current = side === 'width' ? x : y;
    bench.resize(id, side, distance.current, false);
  }
  const [label, icon] =
    side === 'width' ? (['改变宽度', 'ios-arrow-forward'] as const) : (['改变高度', 'ios-arrow-down'] as const);
  return (
    <GestureArea
      style={[styles.grip, style]}
      onDrag={pull}
      onDragEnd={() => bench.resize(id, side, distance.current, true)}
    >
      <Touchable aria-label={label} style={circle} onPress={() => undefined}>
        <View style={{ transform: [{ rotate: `${rotate}deg` }] }}>
          <Icons.Ionicons name={icon} size={14} color="#1d1e22" />
        </View>
      </Touchable>
    </GestureArea>
  );
}

const Picture = ({ source }: { source: ImageSourcePropType }) => (
  <View pointerEvents="none">
    <Image source={source} style={styles.picture} />
  </View>
);

const radius = 10;

const middle = (one: Point, other: Point): Point => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 });

const at = ({ x, y }: Point) => ({ transform: [{ translateX: x - radius }, { translateY: y - radius }] });

const circle = {
  width: 2 * radius,
  height: 2 * radius,
  borderRadius: radius,
  alignItems: 'center',
  justifyContent: 'center',
  backgroundColor: Colors.goldenYellow,
} as const;

const styles = StyleSheet.create({
  box: { position: 'absolute', left: 0, top: 0 },
  handle: { position: 'absolute', left: 0, top: 0, ...circle },
  /** Enlarges the touch area of handles that are dragged to that of the handles that are tapped. */
  grip: { position: 'absolute', left: 0, top: 0, margin: -5, padding: 5 },
  picture: { width: 22, height: 22 },
});
