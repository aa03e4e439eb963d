/**
 * The box around a component's drawing. It is tapped to select the component and to open its panel, then
 * dragged and pinched. Until a gesture ends only this frame is drawn again; the document learns the result.
 */
import { createContext, memo, type ReactNode, useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import type { CanvasRecord, ComponentRecord, PictureRecord, RendererProps, Size } from '../component';
import { useDelayedEdit } from '../controls/pendingEdits';
import { centreShift, keptInSight, leastInSight, pinchFactor, reachableBox, snapToCanvas } from '../layout/boxGeometry';
import type { Point } from '../layout/rotation';
import { FineTunePanel, type Nudge } from './FineTunePanel';
import { GestureArea } from './gestures/GestureArea';
import { GuideLines } from './GuideLines';
import { useStableCallback, useStableCallbacks } from './useStableCallback';

/** The canvas around a component, for changes that its renderer and its frame make together. */
interface CanvasAround {
  /** One step of a component's new place and of what its renderer changes inside `change`. */
  moveWith: (id: string, position: ComponentRecord['position'], change: () => void) => void;
}

export const CanvasContext = createContext<CanvasAround>({
  moveWith: (_id, _position, change) => change(),
});

export interface ComponentFrameProps extends RendererProps {
  /** Opens the component's panel. */
  onFocus?: () => void;
  /** Added a moment ago, it is there to be changed: its panel opens by itself. */
  isNew?: boolean;
  /** Resizes the component by a factor of its size in the record, which it answers if it knows it. */
  onScale?: (factor: number, final: boolean) => Size | void;
  children?: ReactNode;
}

/** Where a gesture has brought the box. It counts until the record changes. */
interface Move {
  component: ComponentRecord;
  corner: Point;
  isDragging: boolean;
}

interface Pinch {
  factor: number;
  /** Corner and size at first. */
  corner: Point;
  size: Size;
  /** The renderer tells sizes itself; otherwise they are measured. */
  isTold: boolean;
}

/** A burst of nudges is one step after this rest, in milliseconds. */
const nudgeRest = 1500;

export function ComponentFrame(props: ComponentFrameProps) {
  const { component, page, canvasScale, selectedComponentId, onFocus, onScale, isNew, children } = props;
  const { onComponentUpdate, onComponentPosition } = props;
  const canvas = useContext(CanvasContext);
  const [box, setBox] = useState<LayoutRectangle>();
  const [move, setMove] = useState<Move>();
  const [pinch, setPinch] = useState<Pinch>();
  const [turn, setTurn] = useState<number>();
  /** What a gesture has come to: it can end before its last move is drawn. */
  const gesture = useRef<{ move?: Move; pinch?: Pinch }>({});

  const isSelected = selectedComponentId === component.id;
  const rotate = component.rotate ?? 0;
  /** Document pixels in a point of the screen. */
  const density = Screen.pixelRatio / canvasScale;
  const size = { width: (box?.width ?? 0) * Screen.pixelRatio, height: (box?.height ?? 0) * Screen.pixelRatio };
  const restingCorner = cornerOf(component, page, box);
  const live = move?.component === component ? move : undefined;
  const corner = pinch ? pinchedCorner(pinch, size) : (live?.corner ?? restingCorner);

  const save = (change: Partial<ComponentRecord>) => onComponentUpdate({ ...component, ...change });

  // Gestures ask for what is still held back first: coming later, it would undo them.
  const settleNudges = useDelayedEdit((position: Point) => save({ position }), nudgeRest);

  // ------------------------------------------------------------ gestures

  const inSight = (target: Point) => keptInSight(target, size, page, leastInSight * density, rotate);

  function moveTo(target: Point, isDragging: boolean) {
    gesture.current.move = { component, corner: inSight(target), isDragging };
    setMove(gesture.current.move);
  }

  function drag(distance: Point) {
    settleNudges.flush();
    const target = { x: restingCorner.x + distance.x * density, y: restingCorner.y + distance.y * density };
    moveTo(snapToCanvas(target, size, page), true);
  }

  function endDrag() {
    const { move: last } = gesture.current;
    if (last?.component === component) save({ position: last.corner });
  }

  function spread(scale: number) {
    settleNudges.flush();
    const factor = pinchFactor(scale);
    const told = onScale?.(factor, false);
    const { corner: start, size: first } = gesture.current.pinch ?? { corner, size };
    gesture.current.pinch = { factor, corner: start, size: told ?? first, isTold: Boolean(told) };
    setPinch(gesture.current.pinch);
  }

  function endSpread() {
    const { pinch: last } = gesture.current;
    if (!last) return;
    canvas.moveWith(component.id, pinchedCorner(last, size), () => onScale?.(last.factor, true));
    gesture.current.pinch = undefined;
    setPinch(undefined);
  }

  const keepInSight = () => props.onComponentFocus({ offsetY: corner.y / density, height: size.height / density });

  const onPress = useStableCallback(() => {
    onFocus?.();
    keepInSight();
    props.onComponentSelected(component.id);
  });

  const [opensItself] = useState(isNew === true && isSelected);
  useEffect(() => {
    if (opensItself) onPress();
  }, [opensItself, onPress]);

  // ------------------------------------------------------------ what the handles and panels ask for

  const onFineTune = useStableCallback((nudge: Nudge) => {
    const { move: last } = gesture.current;
    const { x, y } = last?.component === component ? last.corner : restingCorner;
    const nudged = 'top' in nudge ? { x, y: y + nudge.top } : { x: x + nudge.left, y };
    moveTo(nudged, false);
    settleNudges.set(inSight(nudged));
  });

  const operations = useStableCallbacks({
    onDelete: () =>
      alerts.show('删除确认', '确信要删除该组件吗？', [
        { text: '取消' },
        { text: '确认', onPress: () => props.onComponentDelete(component) },
      ]),
    onRotate: (angle: number, final?: boolean) => {
      settleNudges.flush();
      setTurn(final ? undefined : angle);
      if (final) save({ rotate: angle });
    },
    onMoveLayerDown: () => props.onComponentMoveDown(component),
    onMoveLayerUp: () => props.onComponentMoveUp(component),
    onDuplicate: () => props.onComponentDuplicate(component),
    onShowFineTune: () => {
      EventEmitter.emit('pe-show-editor', <FineTunePanel onFineTune={onFineTune} />, 65);
      keepInSight();
    },
    onChangeImage: ({ uri, width, height }: PictureRecord) => {
      if (page.isDefaultTemplate && component.isDefault) props.onChangeImage({ uri, width, height });
      else save({ data: { ...component.data, uri }, viewbox: { width, height } });
    },
  });

  const isDragging = live?.isDragging ?? false;
  const reported = reachableBox(corner, { width: size.width / density, height: size.height / density }, density);
  const report = useEffectEvent(() =>
    onComponentPosition({ component, ...reported, rotate, canvasScale, isDragging, ...operations }),
  );
  const { top, left, width, height } = reported;
  useLayoutEffect(() => {
    if (isSelected && box) report();
  }, [isSelected, box, component, top, left, width, height, canvasScale, isDragging]);

  // ------------------------------------------------------------ drawing

  return (
    <GestureArea
      style={placeOf(component, live || pinch ? corner : undefined)}
      onDrag={isSelected && component.draggable !== false ? drag : undefined}
      onDragEnd={endDrag}
      onPinch={spread}
      onPinchEnd={endSpread}
      onBox={setBox}
    >
      <Content
        onPress={onPress}
        angle={turn ?? rotate}
        border={isSelected ? 1 / canvasScale : 0}
        guides={isDragging ? canvasScale : 0}
        box={box}
      >
        {children}
      </Content>
    </GestureArea>
  );
}

interface ContentProps {
  onPress: () => void;
  angle: number;
  /** Width of the border around a selected component. */
  border: number;
  /** While it is dragged: what the canvas is scaled by. */
  guides: number;
  box?: Size;
  children: ReactNode;
}

/** Lets browsers make the finished picture while something is selected. Phones make it afterwards. */
const notCaptured = { dataSet: { captured: 'no' } } as object;

/** What turns with the component. A drag moves it as it is. */
const Content = memo(function Content({ onPress, angle, border, guides, box, children }: ContentProps) {
  return (
    <Touchable onPress={onPress} style={{ transform: [{ rotate: `${angle}deg` }] }}>
      {children}
      {border > 0 && <View pointerEvents="none" {...notCaptured} style={[styles.border, { borderWidth: border }]} />}
      {guides > 0 && box && <GuideLines width={box.width * guides} height={box.height * guides} shrunkBy={guides} />}
    </Touchable>
  );
});

/** The box's top left corner in document pixels, also of one that hangs on the lower edge or flows. */
function cornerOf({ position }: ComponentRecord, { height }: CanvasRecord, box?: LayoutRectangle): Point {
  const [x, y, boxHeight] = [box?.x ?? 0, box?.y ?? 0, box?.height ?? 0].map((length) => length * Screen.pixelRatio);
  if (!position) return { x, y };
  return { x: position.x, y: position.bottom == null ? position.y : height - position.bottom - boxHeight };
}

/** The box grows about its centre. */
function pinchedCorner({ corner, size, factor, isTold }: Pinch, measured: Size): Point {
  const grown = isTold ? { width: size.width * factor, height: size.height * factor } : measured;
  const shift = centreShift(size, grown);
  return { x: corner.x + shift.x, y: corner.y + shift.y };
}

/**
 * The box is shifted to its place, not laid out there: it keeps its size beside the canvas's edge, and
 * nothing else has to be laid out while it moves.
 */
function placeOf({ position }: ComponentRecord, moved?: Point) {
  const points = (length: number) => length / Screen.pixelRatio;
  const shift = (x: number, y: number) => ({ transform: [{ translateX: points(x) }, { translateY: points(y) }] });
  if (moved) return [styles.placed, styles.moving, shift(moved.x, moved.y)];
  if (!position) return undefined;
  if (position.bottom == null) return [styles.placed, shift(position.x, position.y)];
  return [styles.hanging, { bottom: points(position.bottom) }, shift(position.x, 0)];
}

const styles = StyleSheet.create({
  placed: { position: 'absolute', left: 0, top: 0 },
  hanging: { position: 'absolute', left: 0 },
  moving: { willChange: 'transform' } as object,
  border: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, borderColor: Colors.goldenYellow },
});
