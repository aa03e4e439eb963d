/**
 * The frame around a component. It stays where the layout puts it, and is shifted, rotated and scaled from there.
 * During a gesture only this component re-renders. When the gesture ends, its result becomes an undo step.
 */
import { createContext, memo, type ReactNode, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { type MarkupStyle, splitStyle } from '@/templates/markup/cssStyle';

import type { Size } from '../../component';
import { pinchFactor } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { usePinched } from '../../workbench/bench';
import { GestureArea } from '../../workbench/gestures/GestureArea';
import { SelectionMarks } from '../../workbench/SelectionMarks';
import { useStableCallback, useStableCallbacks } from '../../workbench/useStableCallback';
import type { MarkupPicture, PlacedComponent } from '../document';
import { useMarkupBench, useMarkupState } from '../MarkupBench';

interface Props {
  component: PlacedComponent;
  /** The factor by which the component's drawing is scaled. */
  scale: number;
  /** The style of the component's tag: its position in the box, and its background. */
  style: MarkupStyle;
  children: ReactNode;
}

/**
 * The component's drag handlers, for pictures within it. A picture that can't be moved in its frame uses them, so that
 * the whole component moves.
 */
export interface DragFrame {
  drag?: (distance: Point) => void;
  endDrag: () => void;
}

export const FrameContext = createContext<DragFrame>({ endDrag: () => undefined });

export function PlacedFrame({ component, scale, style, children }: Props) {
  const { name, offset, angle, tag } = component;
  const bench = useMarkupBench();
  const isSelected = useMarkupState((state) => state.selectedId === name);
  const movement = useMarkupState((state) => (state.selectedId === name ? state.movement : undefined));
  const shownScale = useMarkupState(() => bench.density());
  const content = useRef<View>(null);
  const [size, setSize] = useState<Size>();
  /** The component as it was when the pinch began. */
  const pinch = useRef<PlacedComponent>(undefined);

  const shift = movement?.corner && bench.homes.has(name) ? minus(movement.corner, bench.homes.get(name)!) : offset;

  /** Returns the position and size of a view on the page. */
  function boxOf(view: unknown): (Point & Size) | undefined {
    const [own, page] = [view, bench.documentView].map((each) => (each as Element | null)?.getBoundingClientRect?.());
    if (!own || !page) return undefined;
    const density = bench.density();
    return {
      x: (own.x - page.x) * density,
      y: (own.y - page.y) * density,
      width: own.width * density,
      height: own.height * density,
    };
  }

  /** Returns the component's current position and size on the page, before rotation. */
  const measure = () => boxOf(content.current);

  /** Returns the part of the page that the component takes up as it is seen: rotated, and without an empty side. */
  function measureSeen(): (Point & Size) | undefined {
    const turned = (content.current as Element | null)?.firstElementChild;
    const whole = boxOf(turned);
    const parts = scale === 1 ? [] : innermost(turned?.firstElementChild).flatMap((view) => boxOf(view) ?? []);
    return whole && withoutEmptySide(whole, parts);
  }

  const report = useStableCallback(() => {
    const box = measure();
    if (!box) return;
    bench.homes.set(name, minus(box, shift));
    bench.seen.set(name, measureSeen() ?? box);
    bench.takeBox({ id: name, ...box, rotate: angle, isDragging: false });
  });
  useEffect(() => {
    if (size) bench.centre(component, size);
  }, [bench, component, size]);
  // When the size of the page changes, so do the positions of all components.
  useEffect(() => {
    if (isSelected && !bench.state.movement) report();
  }, [bench, report, isSelected, size, offset, angle, shownScale]);

  const photo = useMarkupState(({ document }) => document.picture);
  /**
   * The photo that the page had when this component last stopped moving, and whether the whole component was on the
   * page then.
   */
  const rest = useRef<{ photo?: MarkupPicture; isWhole: boolean }>(undefined);
  const comeToRest = useStableCallback(() => {
    const box = measure();
    // In browsers, views of a screen that is covered by another screen have no size.
    if (!box?.width) return;
    const inward = bench.beyondPage(box);
    if (inward && rest.current?.isWhole && rest.current.photo !== photo) bench.moveWithPage(component, inward);
    rest.current = { photo, isWhole: !inward };
  });
  useEffect(() => comeToRest(), [comeToRest, component, photo, size, shownScale]);

  // ------------------------------------------------------------ gestures

  const drag = useStableCallback((distance: Point) => {
    if (!bench.state.movement?.isDragging) {
      bench.select(name, bench.state.selectedId === name ? bench.state.selectedText : undefined);
      report();
    }
    bench.drag(distance);
  });

  const pinched = useStableCallbacks({
    onPinch(scale: number) {
      bench.settleNudges();
      pinch.current ??= component;
      bench.grow(pinch.current, pinchFactor(scale));
    },
    onPinchEnd() {
      if (pinch.current) bench.keepShown(name);
      pinch.current = undefined;
    },
  });
  useLayoutEffect(() => {
    if (!movement) bench.keepPlace(component, measure, measureSeen);
  });

  const isFixed = tag.draggable === 'false';
  usePinched(isSelected && !isFixed, pinched);
  const frame = useMemo(() => ({ drag: isFixed ? undefined : drag, endDrag: bench.endDrag }), [isFixed, drag, bench]);
  const rotate = movement?.rotate ?? angle;
  const design = component.definition.viewbox;
  const { place, look } = useMemo(() => splitFrame(style), [style]);
  // Memoized, because a drag moves the component without changing its contents.
  const box = useMemo(
    () => (
      <View ref={content} collapsable={false} style={place && styles.filling}>
        <View style={[look, place && styles.filling, { transform: [{ rotate: `${rotate}deg` }] }]}>
          <FrameContext value={frame}>
            <Fitted design={design} scale={scale}>
              {children}
            </Fitted>
          </FrameContext>
          {isSelected && <SelectionMarks scale={1 / shownScale} />}
        </View>
      </View>
    ),
    [rotate, frame, design, scale, place, look, children, isSelected, shownScale],
  );
  return (
    <GestureArea
      style={[!isFixed && hangOn(tag.align), place, { transform: [{ translateX: shift.x }, { translateY: shift.y }] }]}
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

const places =
  /^(position|left|right|top|bottom|zIndex|alignSelf|flex(Grow|Shrink|Basis)?|margin.*|(min|max)?([Ww]idth|[Hh]eight))$/;

/**
 * Separates the position in a style from the appearance, such as the background, which is rotated and scaled with the
 * component.
 */
function splitFrame(style: MarkupStyle): { place?: ViewStyle; look?: ViewStyle } {
  const box = Object.entries(splitStyle(style).box);
  if (box.length === 0) return {};
  const [place, look] = [true, false].map((isPlace) => box.filter(([name]) => places.test(name) === isPlace));
  return { place: Object.fromEntries(place), look: Object.fromEntries(look) };
}

/** Aligns a component to a corner of its box, if the box is larger than the component. */
const hangOn = (corner = ''): ViewStyle => ({
  ...(corner === 'center' && { alignSelf: 'flex-start' }),
  ...(corner.includes('right') && { alignSelf: 'flex-end' }),
  ...(corner.startsWith('bottom') && { marginTop: 'auto' }),
});

const minus = (one: Point, other: Point): Point => ({ x: one.x - other.x, y: one.y - other.y });

/** Returns the views within a view that contain no others. */
function innermost(view?: Element | null): Element[] {
  const inside = [...(view?.children ?? [])];
  return inside.length === 0 && view ? [view] : inside.flatMap(innermost);
}

/**
 * Some drawings are designed much wider than their usual contents. Returns their box without the space by which one side
 * is emptier than the opposite one. `parts` are the boxes of the contents.
 */
function withoutEmptySide(box: Point & Size, parts: (Point & Size)[]): Point & Size {
  const drawn = parts.filter(({ width, height }) => width > 0 && height > 0);
  function trimmed(start: 'x' | 'y', length: 'width' | 'height'): [start: number, length: number] {
    const first = Math.min(...drawn.map((part) => part[start]));
    const last = Math.max(...drawn.map((part) => part[start] + part[length]));
    const excess = first + last - 2 * box[start] - box[length];
    const isMuch = Math.abs(excess) > box[length] / 8 && drawn.length > 0;
    return isMuch ? [box[start] + Math.max(excess, 0), box[length] - Math.abs(excess)] : [box[start], box[length]];
  }
  const [[x, width], [y, height]] = [trimmed('x', 'width'), trimmed('y', 'height')];
  return { x, y, width, height };
}

interface FittedProps {
  /** The size for which the drawing was designed. Without it, the drawing is measured. */
  design?: Size;
  scale: number;
  children: ReactNode;
}

/** Scales its contents, and takes up as much space as the scaled contents need. */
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
  filling: { flexGrow: 1 },
  scaled: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
});
