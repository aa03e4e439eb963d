import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { GestureArea } from '@/editor/workbench/gestures/GestureArea';
import { GuideLines } from '@/editor/workbench/GuideLines';
import { Touchable } from '@/kit/Touchable';
import { Constants } from '@/services/Constants';

import type { Size } from '../../component';
import { around } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { ResizeHandle } from '../ResizeHandle';
import { shortest, snapped, type WrittenText, within, zooms } from './composition';

interface Props {
  text: WrittenText;
  photo: Size;
  /** Everything is drawn so many times larger. */
  scale: number;
  usualPlace: Point;
  /** Undefined until it has been laid out. */
  size?: Size;
  onSize: (size: Size) => void;
  isSelected: boolean;
  isUpright: boolean;
  /** Its lines can be made longer or shorter. */
  hasLength?: boolean;
  onSelect: () => void;
  onEdit: () => void;
  onChange: (change: Partial<WrittenText>) => void;
  children: ReactNode;
}

/** A text may be as wide as the photo: its handle stays within reach. */
const inset = 16;

/** A text on the photo: dragged, pinched, and drawn to the photo's middle when it comes near. */
export function FloatingText(props: Props) {
  const {
    text,
    photo,
    scale,
    usualPlace,
    size,
    onSize,
    isSelected,
    isUpright,
    hasLength,
    onSelect,
    onEdit,
    onChange,
    children,
  } = props;
  const [moved, setMoved] = useState<Point>();
  /** A drag can end before its last move is drawn. */
  const lastMove = useRef<Point>(undefined);
  /** What a gesture began with. */
  const [start, setStart] = useState<number>();
  /** While it is pinched it grows around this point, as far as the photo has room. */
  const [middle, setMiddle] = useState<Point>();
  const from = text.at ?? usualPlace;
  const movedBy = (distance?: Point) =>
    distance && size ? snapped({ x: from.x + distance.x, y: from.y + distance.y }, size, photo) : from;
  const place = middle && size ? around(middle, size, photo) : movedBy(moved);

  function move(distance?: Point) {
    lastMove.current = distance;
    setMoved(distance);
  }
  function drop() {
    onChange({ at: movedBy(lastMove.current) });
    move();
  }
  function pinch(spread: number) {
    if (!middle && size) setMiddle({ x: from.x + size.width / 2, y: from.y + size.height / 2 });
    setStart(start ?? text.zoom);
    onChange({ zoom: within((start ?? text.zoom) * spread, zooms) });
  }
  function lengthen({ x, y }: Point) {
    const before = start ?? (isUpright ? size!.height : size!.width);
    setStart(before);
    onChange({ length: within(before + (isUpright ? y : x), { least: shortest, most: Infinity }) });
  }
  const end = () => setStart(undefined);
  function endPinch() {
    end();
    setMiddle(undefined);
    onChange({ at: place });
  }

  const length = text.length && text.length * scale;
  return (
    <>
      <View
        style={[
          styles.placed,
          { left: place.x * scale, top: place.y * scale },
          isSelected && styles.upper,
          !size && styles.hidden,
        ]}
      >
        <GestureArea
          onDrag={move}
          onDragEnd={drop}
          onPinch={pinch}
          onPinchEnd={endPinch}
          onBox={({ width, height }) => onSize({ width: width / scale, height: height / scale })}
        >
          <Touchable
            onPress={onSelect}
            onDoublePress={onEdit}
            style={[
              { maxWidth: isUpright ? undefined : photo.width * scale, borderWidth: scale, padding: 10 * scale },
              length !== undefined && (isUpright ? { height: length } : { width: length, maxWidth: undefined }),
              isSelected ? styles.selected : styles.free,
            ]}
          >
            {children}
          </Touchable>
        </GestureArea>
        {isSelected && hasLength && size && (
          <View style={[styles.over, { width: (size.width - inset) * scale, height: size.height * scale }]}>
            <ResizeHandle scale={scale} onDrag={lengthen} onDragEnd={end} />
          </View>
        )}
        {isSelected && moved && size && <GuideLines {...size} shrunkBy={1 / scale} color="#fff" />}
      </View>
      {moved && <GuideLines {...photo} shrunkBy={1 / scale} color="#fff" />}
    </>
  );
}

const styles = StyleSheet.create({
  /** Wide, so that no line is broken anew at the photo's edge. */
  placed: { position: 'absolute', width: 10000, alignItems: 'flex-start', pointerEvents: 'box-none' },
  upper: { zIndex: 1 },
  hidden: { opacity: 0 },
  over: { position: 'absolute', left: 0, top: 0, pointerEvents: 'box-none' },
  selected: { borderColor: Constants.color.yellow },
  free: { borderColor: 'transparent' },
});
