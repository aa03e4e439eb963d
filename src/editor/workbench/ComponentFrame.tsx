/**
 * The box around a component on the canvas. A tap selects the component and opens its panel; then it can be dragged and
 * pinched. During a gesture only this box re-renders; the document changes when the gesture ends.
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
  /** Whether the user has just added the component. Its panel then opens by itself. */
  isNew?: boolean;
  /**
   * Resizes the component by a factor of the size stored in its record. Returns that size, or nothing if the record has
   * no size; then the box is measured.
   */
  onScale?: (factor: number, final: boolean) => Size | void;
  /**
   * Returns the point of the canvas about which a pinch scales the component, whose top left corner is at `corner` when
   * the pinch begins. By default, that point is the middle of the component.
   */
  pinchCentre?: (corner: Point) => Point | undefined;
  /** The name for screen readers, for components without text. */
  label?: string;
  children?: ReactNode;
}

interface Pinch {
  factor: number;
  /** The position and size of the component when the pinch began. */
  corner: Point;
  size: Size;
  /** Whether the size came from `onScale`. Otherwise it is measured. */
  isTold: boolean;
  /** The point about which the component is scaled, if that isn't its middle. */
  centre?: Point;
}

export function ComponentFrame({
  component,
  page,
  isSelected,
  onFocus,
  onScale,
  pinchCentre,
  isNew,
  label,
  children,
}: ComponentFrameProps) {
  const bench = useBench<ComponentBench>();
  const movement = useBenchState((state) => (isSelected ? state.movement : undefined));
  const [box, setBox] = useState<LayoutRectangle>();
  const [pinch, setPinch] = useState<Pinch>();
  /** The latest state of the pinch. The gesture can end before its last change has been rendered. */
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
    const centre = pinchCentre?.(start);
    lastPinch.current = { factor, corner: start, size: told ?? first, isTold: Boolean(told), centre };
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

  // ------------------------------------------------------------ rendering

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
  /** The scale of the canvas, if the component is selected. */
  scale?: number;
  children: ReactNode;
}

/** The part of the component's box that rotates. Memoised, so that a drag doesn't render it again. */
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

/**
 * Returns the top left corner of a component's box in document pixels, also for components that are positioned from the
 * bottom of the canvas or by the layout.
 */
function cornerOf({ position }: ComponentRecord, { height }: CanvasRecord, box?: LayoutRectangle): Point {
  const [x, y, boxHeight] = [box?.x ?? 0, box?.y ?? 0, box?.height ?? 0].map((length) => length * Screen.pixelRatio);
  if (!position) return { x, y };
  return { x: position.x, y: position.bottom == null ? position.y : height - position.bottom - boxHeight };
}

/** Returns the top left corner of a component that is scaled by a pinch. */
function pinchedCorner({ corner, size, factor, isTold, centre }: Pinch, measured: Size): Point {
  if (centre) {
    const moved = (from: number, still: number) => from + (still - from) * (1 - factor);
    return { x: moved(corner.x, centre.x), y: moved(corner.y, centre.y) };
  }
  const grown = isTold ? { width: size.width * factor, height: size.height * factor } : measured;
  const shift = centreShift(size, grown);
  return { x: corner.x + shift.x, y: corner.y + shift.y };
}

/**
 * Positions a component with a transform instead of `left` and `top`. This way text doesn't wrap near the edge of the
 * canvas, and moving the component doesn't trigger a layout.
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
  // The outline of the component with keyboard focus is drawn inside its box. Around a photo that fills the canvas, it
  // would be clipped.
  content: { outlineColor: Colors.goldenYellow, outlineOffset: -2 },
  placed: { position: 'absolute', left: 0, top: 0 },
  hanging: { position: 'absolute', left: 0 },
  moving: { willChange: 'transform' } as object,
});
