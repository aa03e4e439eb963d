/**
 * The box around a component, which stays where the layout has it and is shifted, turned and enlarged from
 * there. Until a gesture ends only this frame is drawn again; the document learns the result.
 */
import { createContext, memo, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/theme/Colors';

import type { Size } from '../../component';
import { keptInSight, pinchFactor, snapToCanvas } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { usePinched } from '../../workbench/bench';
import { GestureArea } from '../../workbench/gestures/GestureArea';
import { GuideLines } from '../../workbench/GuideLines';
import { useStableCallback, useStableCallbacks } from '../../workbench/useStableCallback';
import type { PlacedComponent } from '../document';
import { grown } from '../edits';
import { useWorkingBench, useWorkingState } from '../WorkingBench';

interface Props {
  component: PlacedComponent;
  /** What its drawing is scaled by. */
  scale: number;
  children: ReactNode;
}

/** For pictures in a component, which leave it to the component when there is nothing to move in them. */
export interface DragFrame {
  drag?: (distance: Point) => void;
  endDrag: () => void;
}

export const FrameContext = createContext<DragFrame>({ endDrag: () => undefined });

type Rectangle = Point & Size;

/** Lets browsers make the finished picture while something is selected. Phones make it afterwards. */
const notCaptured = { dataSet: { captured: 'no' } } as object;

export function PlacedFrame({ component, scale, children }: Props) {
  const { name, offset, angle, tag } = component;
  const bench = useWorkingBench();
  const isSelected = useWorkingState((state) => state.selectedId === name);
  const movement = useWorkingState((state) => (state.selectedId === name ? state.movement : undefined));
  const shownScale = useWorkingState(() => bench.density());
  const content = useRef<View>(null);
  const [size, setSize] = useState<Size>();
  const [pinch, setPinch] = useState(1);
  /** What a gesture began with and has come to: it can end before its last move is drawn. */
  const gesture = useRef<{ start?: Rectangle; corner?: Point; factor?: number }>({});

  /** The box as it is now, before it is turned. */
  function measure(): Rectangle | undefined {
    const [own, page] = [content.current, bench.documentView].map((view) => (view as unknown as Element | null)?.getBoundingClientRect?.());
    if (!own || !page) return undefined;
    const density = bench.density();
    return { x: (own.x - page.x) * density, y: (own.y - page.y) * density, width: own.width * density, height: own.height * density };
  }

  const shift = movement?.corner && bench.homes.has(name) ? minus(movement.corner, bench.homes.get(name)!) : offset;

  const report = useStableCallback(() => {
    const box = measure();
    if (!box) return;
    bench.homes.set(name, minus(box, offset));
    bench.takeBox({ id: name, ...box, rotate: angle, isDragging: false });
  });
  // With the page's size everything in it has another place.
  useEffect(() => {
    if (isSelected && !bench.state.movement) report();
  }, [bench, report, isSelected, size, offset, angle, shownScale]);

  // ------------------------------------------------------------ gestures

  const actions = useStableCallbacks({
    drag(distance: Point) {
      if (!gesture.current.start) {
        bench.settleNudges();
        bench.select(name, bench.state.selectedId === name ? bench.state.selectedText : undefined);
        report();
        gesture.current.start = measure();
      }
      const { start } = gesture.current;
      if (!start) return;
      const density = bench.density();
      const target = { x: start.x + distance.x * density, y: start.y + distance.y * density };
      const page = bench.size();
      const corner = keptInSight(snapToCanvas(target, start, page), start, page, bench.leastInSight(), angle);
      gesture.current.corner = corner;
      bench.drag({ id: name, ...start, ...corner, rotate: angle, isDragging: true });
    },
    endDrag() {
      const { corner } = gesture.current;
      gesture.current = {};
      if (corner) bench.place(name, { corner });
    },
  });

  const pinched = useStableCallbacks({
    onPinch: (scale: number) => setPinch((gesture.current.factor = pinchFactor(scale))),
    onPinchEnd() {
      const { factor } = gesture.current;
      gesture.current = {};
      setPinch(1);
      if (factor) bench.change(name, grown(component, factor, bench.size()));
    },
  });

  const isFixed = tag.draggable === 'false';
  usePinched(isSelected && !isFixed, pinched);
  const frame = useMemo(() => ({ drag: isFixed ? undefined : actions.drag, endDrag: actions.endDrag }), [isFixed, actions]);
  const isDragging = movement?.isDragging === true;
  const rotate = movement?.rotate ?? angle;
  const design = component.definition.viewbox;
  // A drag moves it as it is.
  const box = useMemo(
    () => (
      <View ref={content} collapsable={false}>
        <View style={{ transform: [{ rotate: `${rotate}deg` }, { scale: pinch }] }}>
          <FrameContext value={frame}>
            <Fitted design={design} scale={scale}>
              {children}
            </Fitted>
          </FrameContext>
          {isSelected && <View pointerEvents="none" {...notCaptured} style={[styles.border, { borderWidth: shownScale }]} />}
          {isDragging && size && (
            <GuideLines width={size.width / shownScale} height={size.height / shownScale} shrunkBy={1 / shownScale} />
          )}
        </View>
      </View>
    ),
    [rotate, pinch, frame, design, scale, children, isSelected, isDragging, size, shownScale],
  );
  return (
    <GestureArea
      style={{ transform: [{ translateX: shift.x }, { translateY: shift.y }] }}
      onDrag={frame.drag}
      onDragEnd={frame.endDrag}
      onPinch={isSelected && !isFixed ? pinched.onPinch : undefined}
      onPinchEnd={pinched.onPinchEnd}
      onBox={setSize}
    >
      {box}
    </GestureArea>
  );
}

const minus = (one: Point, other: Point): Point => ({ x: one.x - other.x, y: one.y - other.y });

interface FittedProps {
  /** The size for which the drawing was made; without one it is measured. */
  design?: Size;
  scale: number;
  children: ReactNode;
}

/** Takes as much room as its contents have once they are scaled. */
const Fitted = memo(function Fitted({ design, scale, children }: FittedProps) {
  const [measured, setMeasured] = useState<Size>();
  if (scale === 1) return children;
  const size = design ?? measured;
  return (
    <View style={size && { width: size.width * scale, height: size.height * scale }}>
      <View
        onLayout={design ? undefined : ({ nativeEvent }) => setMeasured(nativeEvent.layout)}
        style={[size && styles.scaled, design, { transform: [{ scale }] }]}
      >
        {children}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  border: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, borderColor: Colors.goldenYellow },
  scaled: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
});
