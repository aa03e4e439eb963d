import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';

import type { EditCallback, Size } from '../component';
import { ValueSlider } from './ValueSlider';

/**
 * The aspect ratio of a scaled component can differ from the original by rounding errors. This is the largest relative
 * difference that is ignored.
 */
const TOLERANCE = 1e-6;

const aspectOf = (size?: Partial<Size> | null) => (size?.width && size.height ? size.width / size.height : 0);

/** Returns whether a component still has the aspect ratio of its original drawing. */
function keepsAspect(size?: Partial<Size> | null, viewbox?: Partial<Size> | null): viewbox is Size {
  const aspect = aspectOf(viewbox);
  return aspect > 0 && Math.abs(aspectOf(size) - aspect) <= aspect * TOLERANCE;
}

/** Returns the size for a new width that keeps the aspect ratio of the original drawing. */
const sizeForWidth = (width: number, viewbox: Size): Size => ({
  width,
  height: (viewbox.height / viewbox.width) * width,
});

interface SizeSliderProps {
  /** The label of the slider. "大小" by default. */
  subject?: string;
  /** The size of the original drawing. Its aspect ratio is kept, unless the component already has another one. */
  viewbox?: Size;
  /** The current size of the component. */
  value?: Partial<Size>;
  /** The minimum width. 10 by default. */
  minValue?: number;
  maxWidth?: number;
  onChange?: EditCallback;
}

/** Changes the size of a component by its width. */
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
  /** The minimum width and height. 10 by default. */
  minValue?: number;
  maxWidth: number;
  maxHeight: number;
  /** The current size of the component. */
  value?: Partial<Size>;
  /** The size of the original drawing. When width and height are linked, its aspect ratio is kept. */
  viewbox?: Partial<Size>;
  onChange?: EditCallback;
}

/** Sliders for width and height. The user can link them, and then the height follows the width. */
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
