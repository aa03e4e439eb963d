import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';

import type { EditCallback, Size } from '../component';
import { keepsAspect, sizeForWidth } from './aspect';
import { ValueSlider } from './ValueSlider';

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
  link: { position: 'absolute', left: 24, top: 26, width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
});
