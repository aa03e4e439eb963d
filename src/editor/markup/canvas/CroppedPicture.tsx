/** A photo that the user can move and enlarge within its frame. It always covers the whole frame. */
import { useContext, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { LargePicture } from '@/platform/LargePicture';
import { pictures } from '@/platform/pictures';
import type { MarkupStyle } from '@/templates/markup/cssStyle';
import { isPackaged, pictureSource } from '@/templates/pictures';
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { GestureArea } from '../../workbench/gestures/GestureArea';
import type { Crop } from '../document';
import { pixelsOfUnit, useMarkupBench, useMarkupState } from '../MarkupBench';
import { PartContext } from './part';
import { FrameContext } from './PlacedFrame';

interface Props {
  address: string;
  /** The size of the photo. If it is unknown, the photo is measured. */
  photo?: Partial<Size>;
  frame: Size;
  crop?: Crop;
  onCrop: (crop: Crop) => void;
  borderRadius?: number;
  tintColor?: string;
  style?: MarkupStyle;
}

const whole: Crop = { x: 0, y: 0, zoom: 1 };

const largest = 5;

/** Returns how far the photo extends beyond its frame on each side, as fractions of the frame's width and height. */
function reach({ width = 0, height = 0 }: Partial<Size>, frame: Size, zoom: number): Point {
  const ratio = width && height ? width / height / (frame.width / frame.height) : 1;
  return { x: (Math.max(ratio, 1) * zoom - 1) / 2, y: (Math.max(1 / ratio, 1) * zoom - 1) / 2 };
}

const between = (value: number, most: number) => Math.min(Math.max(value, -most), most);

function useSize(address: string, known?: Partial<Size>): Partial<Size> {
  const [measured, setMeasured] = useState<Partial<Size> & { address?: string }>({});
  const isKnown = Boolean(known?.width && known.height) || isPackaged(address);
  useEffect(() => {
    if (isKnown) return;
    let isWanted = true;
    pictures.measure(address).then(
      (size) => isWanted && setMeasured({ ...size, address }),
      // A photo that can't be measured is centred in its frame, and can only be enlarged.
      () => undefined,
    );
    return () => void (isWanted = false);
  }, [address, isKnown]);
  if (known?.width) return known;
  return measured.address === address ? measured : {};
}

export function CroppedPicture({
  address,
  photo: known,
  frame,
  crop = whole,
  onCrop,
  borderRadius,
  tintColor,
  style,
}: Props) {
  const bench = useMarkupBench();
  const around = useContext(FrameContext);
  const photo = useSize(address, known);
  const name = useContext(PartContext)?.component.name;
  /** Whether a pinch may enlarge this photo. While another component is selected, a pinch changes that component. */
  const isFree = useMarkupState(({ selectedId }) => selectedId === '' || selectedId === name);
  const [moved, setMoved] = useState<Crop>();
  /** The latest position, which isn't rendered yet if the gesture ends right after its last movement. */
  const last = useRef<Crop>(undefined);
  const shown = moved ?? crop;
  const most = reach(photo, frame, shown.zoom);
  // Whether the photo can be moved within its frame. If the photo fits exactly, dragging it moves the component
  // instead.
  const isLoose = most.x > 0.01 || most.y > 0.01;

  const keep = (next: Crop) => {
    const room = reach(photo, frame, next.zoom);
    last.current = { ...next, x: between(next.x, room.x), y: between(next.y, room.y) };
    setMoved(last.current);
  };

  function pan(distance: Point) {
    const density = bench.density();
    keep({
      ...crop,
      x: crop.x + (distance.x * density) / frame.width,
      y: crop.y + (distance.y * density) / frame.height,
    });
  }

  function end() {
    if (last.current && !isSame(last.current, crop)) onCrop(last.current);
    last.current = undefined;
    setMoved(undefined);
  }

  const size = { width: frame.width * (2 * most.x + 1), height: frame.height * (2 * most.y + 1) };
  return (
    <GestureArea
      style={[frame, { overflow: 'hidden', borderRadius }, style as object]}
      onDrag={isLoose ? pan : around.drag}
      onDragEnd={isLoose ? end : around.endDrag}
      onPinch={
        isFree ? (factor) => keep({ ...crop, zoom: Math.min(Math.max(crop.zoom * factor, 1), largest) }) : undefined
      }
      onPinchEnd={end}
    >
      <View
        pointerEvents="none"
        style={{
          position: 'absolute',
          left: (frame.width - size.width) / 2 + shown.x * frame.width,
          top: (frame.height - size.height) / 2 + shown.y * frame.height,
        }}
      >
        <LargePicture
          source={pictureSource(address)}
          pixels={{ width: size.width * pixelsOfUnit, height: size.height * pixelsOfUnit }}
          resizeMode="cover"
          style={[size, { tintColor }]}
        />
      </View>
    </GestureArea>
  );
}
