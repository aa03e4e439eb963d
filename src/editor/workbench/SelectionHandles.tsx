/** The handles around the selected component: delete, more, turn, and make a side longer. They lie over the canvas, not in it. */
import { memo, useCallback, useRef, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import close from '~assets/images/photo_close.png';
import edit from '~assets/images/photo_edit.png';
import turn from '~assets/images/photo_rotate.png';

import { reachableBox } from '../layout/boxGeometry';
import calculateRotatedCorners, { calculateRotate, draggedAngle, type Point } from '../layout/rotation';
import { ActionsMenu, type MenuAction } from './ActionsMenu';
import { useBench, useBenchState } from './bench';
import { GestureArea } from './gestures/GestureArea';
import type { SelectedBox as Box, Side } from './Workbench';

interface Props {
  /** What the menu offers for a component beside what it offers for all. */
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
  const reachable = reachableBox(box, { width: box.width / density, height: box.height / density }, density, bench.sidesOf(id).length > 0);
  const { width, height } = reachable;
  const [left, top] = [reachable.left / density, reachable.top / density];
  const { topRight } = calculateRotatedCorners({ x: left, y: top }, { x: left + width, y: top + height }, rotate);

  return (
    <>
      <View pointerEvents="box-none" style={[styles.box, { transform: [{ translateX: left }, { translateY: top }] }]}>
        <Handles id={id} width={width} height={height} rotate={rotate} onShowActions={showActions} />
      </View>
      {showActionsMenu && (
        <ActionsMenu id={id} actions={actionsFor?.(id)} corner={topRight} onHide={() => setActionsMenu(false)} />
      )}
    </>
  );
}

interface HandlesProps extends Pick<Box, 'id' | 'width' | 'height' | 'rotate'> {
  onShowActions: () => void;
}

/** They are drawn from the box's corner: a drag moves them as they are. */
const Handles = memo(function Handles({ id, width, height, rotate, onShowActions }: HandlesProps) {
  const bench = useBench();
  /** While the component is being turned. */
  const angle = useBenchState((state) => state.movement?.rotate);
  /** The gesture can end before its last angle is drawn. */
  const lastAngle = useRef(rotate);
  const corners = calculateRotatedCorners({ x: 0, y: 0 }, { x: width, y: height }, angle ?? rotate);

  function turnBy(distance: Point) {
    lastAngle.current = draggedAngle({ width, height }, rotate, distance);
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
      {bench.canTurn(id) && (
        <GestureArea
          style={[styles.handle, at(corners.bottomRight)]}
          onDrag={turnBy}
          onDragEnd={() => bench.turn(id, lastAngle.current, true)}
        >
          {/* A tap on it must not reach the canvas, which would end the selection. */}
          <Touchable aria-label="旋转" onPress={() => undefined}>
            <Picture source={turn} />
          </Touchable>
        </GestureArea>
      )}
      {bench.sidesOf(id).map((side) => (
        <SideHandle key={side} id={id} side={side} rotate={rotate} style={at(middle(corners.bottomRight, side === 'width' ? corners.topRight : corners.bottomLeft))} />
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
  /** The gesture can end before its last move is drawn. */
  const distance = useRef(0);
  function pull(moved: Point) {
    const { x, y } = calculateRotate(moved, rotate);
    distance.current = side === 'width' ? x : y;
    bench.resize(id, side, distance.current, false);
  }
  const [label, icon] = side === 'width' ? (['改变宽度', 'ios-arrow-forward'] as const) : (['改变高度', 'ios-arrow-down'] as const);
  return (
    <GestureArea style={[styles.handle, style]} onDrag={pull} onDragEnd={() => bench.resize(id, side, distance.current, true)}>
      <Touchable aria-label={label} onPress={() => undefined}>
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
