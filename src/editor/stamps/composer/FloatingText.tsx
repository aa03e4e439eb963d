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
  /** The factor by which the text is enlarged, because the picture is rendered larger than it is shown. */
  scale: number;
  usualPlace: Point;
  /** The size of the text in points. Undefined until the text has been laid out. */
  size?: Size;
  onSize: (size: Size) => void;
  isSelected: boolean;
  isUpright: boolean;
  /** Shows a handle with which the user changes the length of the lines. */
  hasLength?: boolean;
  onSelect: () => void;
  onEdit: () => void;
  onChange: (change: Partial<WrittenText>) => void;
  children: ReactNode;
}

/**
 * How far the resize handle is moved inwards, in points. A text can be as wide as the photo, and its handle would lie
 * outside the screen.
 */
const inset = 16;

/** A text on a photo that the user can drag and pinch. It snaps to the centre of the photo. */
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
  /** The latest distance of the drag. The drag can end before its last change has been rendered. */
  const lastMove = useRef<Point>(undefined);
  /** The zoom factor or the line length when the gesture began. */
  const [start, setStart] = useState<number>();
  /** The centre of the text during a pinch. The text is scaled about this point, but stays on the photo. */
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
  /** The container is much wider than the photo, so that text doesn't wrap at the photo's edge. */
  placed: { position: 'absolute', width: 10000, alignItems: 'flex-start', pointerEvents: 'box-none' },
  upper: { zIndex: 1 },
  hidden: { opacity: 0 },
  over: { position: 'absolute', left: 0, top: 0, pointerEvents: 'box-none' },
  selected: { borderColor: Constants.color.yellow },
  free: { borderColor: 'transparent' },
});
