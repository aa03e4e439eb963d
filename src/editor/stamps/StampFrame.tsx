/**
 * The common behaviour of all stamps. A tap changes the colour and shows a handle to resize the stamp, and a drag moves
 * the stamp on the photo. Stamps without a photo stay in the layout of their parent.
 */
import { createContext, type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { GestureArea } from '@/editor/workbench/gestures/GestureArea';
import { GuideLines } from '@/editor/workbench/GuideLines';
import { Touchable } from '@/kit/Touchable';

import type { Point } from '../layout/rotation';
import { showTips } from '../workbench/showTips';
import { boxWidths, colorsOf, newLook, nextColor, type StampColors, type StampedPhoto, type StampLook } from './look';
import { ResizeHandle } from './ResizeHandle';

/**
 * Whether stamps show hints about missing content, such as "no location". Hints are hidden while the finished picture
 * is captured.
 */
export const HintsShown = createContext(true);

export interface StampProps {
  /** The style and position of the stamp. By default the stamp stores them in its own state. */
  look?: StampLook;
  onChange?: (change: Partial<StampLook>) => void;
  photo?: StampedPhoto;
  /** The factor by which the stamp is enlarged, because the picture is rendered larger than it is shown. */
  scale?: number;
  /** Whether the handle that resizes the stamp is visible. */
  isSelected?: boolean;
  onSelect?: (isSelected: boolean) => void;
  onDragging?: (isDragging: boolean) => void;
}

/** Returns the style of the stamp and a function that changes it. */
export function useLook({ look, onChange }: StampProps): [StampLook, (change: Partial<StampLook>) => void] {
  const [own, setOwn] = useState(newLook);
  const [changeOwn] = useState(() => (change: Partial<StampLook>) => setOwn((before) => ({ ...before, ...change })));
  return [look ?? own, look && onChange ? onChange : changeOwn];
}

interface Props extends StampProps {
  look: StampLook;
  onChange: (change: Partial<StampLook>) => void;
  /** The position of the stamp until the user moves it. */
  usualPlace: Point;
  onDoubleTap?: () => void;
  /** Disables the change of colour on a tap, for stamps with their own colours. */
  keepsColor?: boolean;
  /** Hides the handle that resizes the stamp. A tap then only changes the colour. */
  keepsSize?: boolean;
  /** The hint that is shown for this kind of stamp. */
  tip?: keyof typeof tips;
  children: (colors: StampColors) => ReactNode;
}

/** Hints that are shown when the user adds a stamp of this kind to a photo for the first time. */
const tips = {
  elementDate: '点一下换颜色，拖动换位置',
  elementTaboo: '点一下换颜色，连点两下横竖切换',
};

function useFirstTip(tip: Props['tip'], photo?: StampedPhoto) {
  const isShown = photo !== undefined && (photo.imageStyle < 4 || tip === 'elementTaboo');
  useEffect(() => {
    if (!tip || !isShown) return;
    const timer = setTimeout(() => void showTips('element', { name: tip, tips: tips[tip] }), 500);
    return () => clearTimeout(timer);
  }, [tip, isShown]);
}

export function StampFrame(props: Props) {
  const {
    look,
    onChange,
    photo,
    scale = 1,
    usualPlace,
    onDoubleTap,
    keepsColor,
    keepsSize,
    onSelect,
    onDragging,
    children,
  } = props;
  useFirstTip(props.tip, photo);
  const [moved, setMoved] = useState<Point>();
  /** The latest distance of the drag. The drag can end before its last change has been rendered. */
  const lastMove = useRef<Point>(undefined);
  const [isOpen, setOpen] = useState(false);
  const [widened, setWidened] = useState<number>();
  const start = look.at ?? usualPlace;
  const movedBy = ({ x, y }: Point = { x: 0, y: 0 }) => ({ x: start.x + x, y: start.y + y });
  const place = movedBy(moved);
  const select = (selected: boolean) => (onSelect ?? setOpen)(selected);
  function tap() {
    select(!keepsSize);
    if (!keepsColor) onChange({ colorStyle: nextColor(look, place, photo) });
  }
  function move(distance: Point) {
    if (!lastMove.current) onDragging?.(true);
    lastMove.current = distance;
    setMoved(distance);
  }
  function drop() {
    onChange({ at: movedBy(lastMove.current) });
    lastMove.current = undefined;
    setMoved(undefined);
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
    <>
      <View
        style={[photo && [styles.placed, { left: place.x * scale, top: place.y * scale }], hasHandle && styles.upper]}
      >
        <View>
          <GestureArea {...(photo && { onDrag: move, onDragEnd: drop })}>
            <Touchable onPress={tap} onDoublePress={onDoubleTap}>
              {children(colorsOf(look, place, photo))}
            </Touchable>
          </GestureArea>
          {hasHandle && <ResizeHandle scale={scale} onDrag={widen} onDragEnd={endWidening} />}
        </View>
      </View>
      {moved && photo && photo.imageStyle < 4 && (
        <GuideLines width={photo.width} height={photo.height} shrunkBy={1 / scale} color="#fff" />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  /** The container is much wider than the photo, so that text doesn't wrap at the photo's edge. */
  placed: { position: 'absolute', width: 10000, alignItems: 'flex-start', pointerEvents: 'box-none' },
  upper: { zIndex: 1 },
});
