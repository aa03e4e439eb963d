/**
 * The box around a component's drawing. It is tapped to select the component and to open its panel, then
 * dragged and pinched. Until a gesture ends only this frame is drawn again; the document learns the result.
 */
import { memo, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type LayoutRectangle, StyleSheet } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import type { CanvasRecord, ComponentRecord, RendererProps, Size } from '../component';
import { centreShift, pinchFactor } from '../layout/boxGeometry';
import type { Point } from '../layout/rotation';
import { useBench, useBenchState, usePinched } from './bench';
import type { ComponentBench } from './ComponentBench';
import { GestureArea } from './gestures/GestureArea';
import { SelectionMarks } from './SelectionMarks';
import { useStableCallback, useStableCallbacks } from './useStableCallback';

export interface ComponentFrameProps extends RendererProps {
  /** Opens the component's panel. */
  onFocus?: () => void;
  /** Added a moment ago, it is there to be changed: its panel opens by itself. */
  isNew?: boolean;
  /** Resizes the component by a factor of its size in the record, which it answers if it knows it. */
  onScale?: (factor: number, final: boolean) => Size | void;
  /** The name of one that has no words on it. */
  label?: string;
  children?: ReactNode;
}

interface Pinch {
  factor: number;
  /** Corner and size at first. */
  corner: Point;
  size: Size;
  /** The renderer tells sizes itself; otherwise they are measured. */
  isTold: boolean;
}

export function ComponentFrame({
  component,
  page,
  isSelected,
  onFocus,
  onScale,
  isNew,
  label,
  children,
}: ComponentFrameProps) {
  const bench = useBench<ComponentBench>();
  const movement = useBenchState((state) => (isSelected ? state.movement : undefined));
  const [box, setBox] = useState<LayoutRectangle>();
  const [pinch, setPinch] = useState<Pinch>();
  /** What it has come to: it can end before its last move is drawn. */
  const lastPinch = useRef<Pinch>(undefined);

  const { id } = component;
  const rotate = component.rotate ?? 0;
  const density = bench.density();
  const { width, height } = {
    width: (box?.width ?? 0) * Screen.pixelRatio,
    height: (box?.height ?? 0) * Screen.pixelRatio,
  };
  const corner = pinch ? pinchedCorner(pinch, { width, height }) : (movement?.corner ?? cornerOf(component, page, box));
  const isDragging = movement?.isDragging ?? false;

  // ------------------------------------------------------------ gestures

  function spread(scale: number) {
    bench.settleNudges();
    const factor = pinchFactor(scale);
    const told = onScale?.(factor, false);
    const { corner: start, size: first } = lastPinch.current ?? { corner, size: { width, height } };
    lastPinch.current = { factor, corner: start, size: told ?? first, isTold: Boolean(told) };
    setPinch(lastPinch.current);
  }

  function endSpread() {
    const last = lastPinch.current;
    if (!last) return;
    lastPinch.current = undefined;
    setPinch(undefined);
    bench.asOneStep(id, () => {
      onScale?.(last.factor, true);
      bench.change(id, { position: pinchedCorner(last, { width, height }) });
    });
  }

  const pinched = useStableCallbacks({ onPinch: spread, onPinchEnd: endSpread });
  usePinched(isSelected, pinched);

  const onPress = useStableCallback(() => {
    onFocus?.();
    bench.keepInSight({ offsetY: corner.y / density, height: height / density });
    bench.select(id);
  });

  const [opensItself] = useState(isNew === true && isSelected);
  useEffect(() => {
    if (opensItself) onPress();
  }, [opensItself, onPress]);

  const { x, y } = corner;
  const report = useEffectEvent(() => bench.takeBox({ id, x, y, width, height, rotate, isDragging }));
  useLayoutEffect(() => {
    if (isSelected && box) report();
  }, [isSelected, box, x, y, width, height, rotate, isDragging]);

  // ------------------------------------------------------------ drawing

  return (
    <GestureArea
      style={placeOf(component, movement?.corner || pinch ? corner : undefined)}
      onDrag={isSelected && component.draggable !== false ? bench.drag : undefined}
      onDragEnd={bench.endDrag}
      onPinch={isSelected ? spread : undefined}
      onPinchEnd={endSpread}
      onBox={setBox}
    >
      <Content
        label={label}
        onPress={onPress}
        angle={movement?.rotate ?? rotate}
        scale={isSelected ? Screen.pixelRatio / density : undefined}
      >
        {children}
      </Content>
    </GestureArea>
  );
}

interface ContentProps {
  label?: string;
  onPress: () => void;
  angle: number;
  /** What the canvas around a selected component is scaled by. */
  scale?: number;
  children: ReactNode;
}

/** What turns with the component. A drag moves it as it is. */
const Content = memo(function Content({ label, onPress, angle, scale, children }: ContentProps) {
  return (
    <Touchable
      aria-label={label}
      onPress={onPress}
      style={[styles.content, { transform: [{ rotate: `${angle}deg` }] }]}
    >
      {children}
      {scale !== undefined && <SelectionMarks scale={scale} />}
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
  // The frame of what the keyboard has reached: nothing is seen outside a photo that fills the canvas.
  content: { outlineColor: Colors.goldenYellow, outlineOffset: -2 },
  placed: { position: 'absolute', left: 0, top: 0 },
  hanging: { position: 'absolute', left: 0 },
  moving: { willChange: 'transform' } as object,
});
