/**
 * What all stamps have in common. A tap gives the next colour and shows a handle for their size, a finger
 * moves them over the photo. Without a photo they stay where their surroundings put them.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { GestureArea } from '@/editor/workbench/gestures/GestureArea';
import { IconFonts } from '@/kit/IconFonts';
import { Touchable } from '@/kit/Touchable';
import { Constants } from '@/services/Constants';

import { boxWidths, colorsOf, newLook, nextColor, type Point, type StampColors, type StampedPhoto, type StampLook } from './look';

export interface StampProps {
  /** Absent: the stamp remembers by itself what people do with it. */
  look?: StampLook;
  onChange?: (change: Partial<StampLook>) => void;
  photo?: StampedPhoto;
  /** In a finished picture everything is so many times larger than on the screen, and nothing can be touched. */
  pictureScale?: number;
  /** Whether the handle shows. */
  isSelected?: boolean;
  onSelect?: (isSelected: boolean) => void;
  onDragging?: (isDragging: boolean) => void;
}

/** The stamp's look, and how to change it. */
export function useLook({ look, onChange }: StampProps): [StampLook, (change: Partial<StampLook>) => void] {
  const [own, setOwn] = useState(newLook);
  const [changeOwn] = useState(() => (change: Partial<StampLook>) => setOwn((before) => ({ ...before, ...change })));
  return [look ?? own, look && onChange ? onChange : changeOwn];
}

interface Props extends StampProps {
  look: StampLook;
  onChange: (change: Partial<StampLook>) => void;
  /** Where it lies until somebody moves it. */
  usualPlace: Point;
  onDoubleTap?: () => void;
  /** Its colour is its own: a tap only shows the handle. */
  keepsColor?: boolean;
  /** Its size is its own: a tap only changes the colour. */
  keepsSize?: boolean;
  children: (colors: StampColors) => ReactNode;
}

export function StampFrame(props: Props) {
  const { look, onChange, photo, pictureScale, usualPlace, onDoubleTap, keepsColor, keepsSize, onSelect, onDragging, children } = props;
  const [moved, setMoved] = useState<Point>();
  const [isOpen, setOpen] = useState(false);
  const [widened, setWidened] = useState<number>();
  const start = look.at ?? usualPlace;
  const place = { x: start.x + (moved?.x ?? 0), y: start.y + (moved?.y ?? 0) };
  const drawing = children(colorsOf(look, place, photo));

  if (pictureScale) {
    const at = photo && { left: place.x * pictureScale, top: place.y * pictureScale };
    return <View style={at && [styles.placed, at]}>{drawing}</View>;
  }

  const select = (selected: boolean) => (onSelect ?? setOpen)(selected);
  function tap() {
    select(!keepsSize);
    if (!keepsColor) onChange({ colorStyle: nextColor(look) });
  }
  function move(distance: Point) {
    if (!moved) onDragging?.(true);
    setMoved(distance);
  }
  function drop() {
    setMoved(undefined);
    onChange({ at: place });
    onDragging?.(false);
  }
  function widen({ x }: Point) {
    const from = widened ?? look.boxWidth;
    if (widened === undefined) {
      setWidened(from);
      onDragging?.(true);
    }
    onChange({ boxWidth: Math.min(Math.max(from + x, boxWidths.least), boxWidths.most), at: photo && place });
  }
  function endWidening() {
    setWidened(undefined);
    onDragging?.(false);
  }

  const hasHandle = !keepsSize && (props.isSelected ?? isOpen);
  return (
    <View style={[photo && [styles.placed, { left: place.x, top: place.y }], hasHandle && styles.upper]}>
      <GestureArea {...(photo && { onDrag: move, onDragEnd: drop })}>
        <Touchable onPress={tap} onDoublePress={onDoubleTap}>
          {drawing}
        </Touchable>
      </GestureArea>
      {hasHandle && (
        <View {...notCaptured} style={styles.handlePlace}>
          <GestureArea onDrag={widen} onDragEnd={endWidening}>
            <View aria-label="改变大小" style={styles.handle}>
              <IconFonts name="expand" size={14} color="#fff" />
            </View>
          </GestureArea>
        </View>
      )}
    </View>
  );
}

const notCaptured = { dataSet: { captured: 'no' } } as object;

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  upper: { zIndex: 1 },
  handlePlace: { position: 'absolute', right: -19, bottom: -19 },
  handle: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Constants.color.yellow,
    transform: [{ rotate: '90deg' }],
  },
});
