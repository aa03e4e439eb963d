import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';

import type { EditCallback, Size } from '../component';
import { ValueSlider } from './ValueSlider';

/** Sizes that were scaled differ from the original proportions by the rounding of the computation. */
const TOLERANCE = 1e-6;

const aspectOf = (size?: Partial<Size> | null) => (size?.width && size.height ? size.width / size.height : 0);

/** Whether a component still has the proportions of its drawing. */
function keepsAspect(size?: Partial<Size> | null, viewbox?: Partial<Size> | null): viewbox is Size {
  const aspect = aspectOf(viewbox);
  return aspect > 0 && Math.abs(aspectOf(size) - aspect) <= aspect * TOLERANCE;
}

/** A new width, and the height that goes with it. */
const sizeForWidth = (width: number, viewbox: Size): Size => ({
  width,
  height: (viewbox.height / viewbox.width) * width,
});

interface SizeSliderProps {
  /** "大小" when absent. */
  subject?: string;
  /** The component's drawing, whose proportions are kept unless the component has others already. */
  viewbox?: Size;
  /** The component's present size. */
  value?: Partial<Size>;
  /** 10 when absent. */
  minValue?: number;
  maxWidth?: number;
  onChange?: EditCallback;
}

/** The size of a component, by its width. */
export function SizeSlider({ subject = '大小', viewbox, value, minValue, maxWidth, onChange }: SizeSliderProps) {
  const [linked] = useState(() => (keepsAspect(value, viewbox) ? viewbox : null));
  return (
    <ValueSlider
      name="width"
      subject={subject}
      minValue={minValue || 10}
      maxValue={maxWidth}
      value={value?.width || 10}
      onChange={({ width }, final) => onChange?.(linked ? { ...sizeForWidth(width, linked) } : { width }, final)}
    />
  );
}

interface Props {
  /** 10 when absent. */
  minValue?: number;
  maxWidth: number;
  maxHeight: number;
  /** The component's present size. */
  value?: Partial<Size>;
  /** The component's drawing, whose proportions the link keeps. */
  viewbox?: Partial<Size>;
  onChange?: EditCallback;
}

/** Width and height, which can be linked so that one follows the other. */
export function WidthHeightSliders({ minValue = 10, maxWidth, maxHeight, value, viewbox, onChange }: Props) {
  const [link, setLink] = useState(() => keepsAspect(value, viewbox));

  function onWidthChange({ width = 0 }: Partial<Size>, final?: boolean) {
    const isLinked = link && viewbox?.width && viewbox.height;
    onChange?.(isLinked ? sizeForWidth(width, viewbox as Size) : { width }, final);
  }

  return (
    <View>
      <ValueSlider
        name="width"
        subject="图片宽度"
        minValue={minValue}
        maxValue={maxWidth}
        value={value?.width || 10}
        onChange={onWidthChange}
      />
      <ValueSlider
        name="height"
        subject="图片高度"
        minValue={minValue}
        maxValue={maxHeight}
        value={value?.height || 10}
        disabled={link}
        onChange={onChange}
      />
      <Touchable
        role="switch"
        aria-label="锁定宽高比例"
        aria-checked={link}
        style={styles.link}
        onPress={() => setLink(!link)}
      >
        <Icons.Ionicons name="ios-link" size={16} color={link ? '#fff' : '#666'} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  link: {
    position: 'absolute',
    left: 24,
    top: 26,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
