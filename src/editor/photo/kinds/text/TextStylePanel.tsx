import { useState } from 'react';
import { View } from 'react-native';

import { Kept } from '@/kit/Kept';

import type { StylePanelProps } from '../../../component';
import { AlignPicker } from '../../../controls/AlignPicker';
import { ColorRow } from '../../../controls/ColorRow';
import { SegmentTabs } from '../../../controls/SegmentTabs';
import { TextPanel } from '../../../controls/TextPanel';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { TextRecord } from './record';

export const TextStylePanel = (props: StylePanelProps<TextRecord>) => (
  <TextPanel component={props.component} onDataUpdate={props.onDataUpdate}>
    <Styles {...props} />
  </TextPanel>
);

const [TEXT, ALIGNMENT, SHADOW, BACKGROUND, BORDER] = [0, 1, 2, 3, 4];
const styleSegments = [
  { value: TEXT, label: '文字' },
  { value: ALIGNMENT, label: '对齐' },
  { value: SHADOW, label: '阴影' },
  { value: BACKGROUND, label: '背景' },
  { value: BORDER, label: '边框' },
];

function Styles({ component, onStyleUpdate, onContainerStyleUpdate }: StylePanelProps<TextRecord>) {
  const [segment, setSegment] = useState(TEXT);
  const { style } = component;
  const box = component.containerStyle ?? {};
  return (
    <View>
      <SegmentTabs secondary segments={styleSegments} active={segment} onSelect={setSegment} />
      <Kept isShown={segment === TEXT}>
        <ColorRow name="color" subject="文字颜色" value={style.color} onChange={onStyleUpdate} />
        <ValueSlider
          name="fontSize"
          subject="文字大小"
          minValue={8}
          maxValue={60}
          value={style.fontSize || 12}
          onChange={onStyleUpdate}
        />
        <ValueSlider
          name="width"
          subject="文本宽度"
          maxValue={200}
          value={box.width || 0}
          onChange={onContainerStyleUpdate}
        />
      </Kept>
      <Kept isShown={segment === ALIGNMENT}>
        <ValueSlider
          name="letterSpacing"
          subject="字间距"
          maxValue={60}
          value={style.letterSpacing || 0}
          onChange={onStyleUpdate}
        />
        <ValueSlider
          name="lineHeight"
          subject="行间距"
          maxValue={5}
          value={style.lineHeight || 1}
          onChange={onStyleUpdate}
        />
        <AlignPicker
          name="textAlign"
          subject="对齐"
          disableVertical
          value={style.textAlign || 'left'}
          onChange={onStyleUpdate}
        />
      </Kept>
      <Kept isShown={segment === SHADOW}>
        <ColorRow
          name="textShadowColor"
          subject="阴影颜色"
          includeOpacity={false}
          value={style.textShadowColor || '#000000'}
          onChange={onStyleUpdate}
        />
        <ValueSlider
          name="textShadowRadius"
          subject="阴影半径"
          maxValue={30}
          value={style.textShadowRadius || 0}
          onChange={onStyleUpdate}
        />
        <ValueSlider
          name="textShadowOffsetX"
          subject="阴影位移(X)"
          minValue={-30}
          maxValue={30}
          value={style.textShadowOffsetX || 3}
          onChange={onStyleUpdate}
        />
        <ValueSlider
          name="textShadowOffsetY"
          subject="阴影位移(Y)"
          minValue={-30}
          maxValue={30}
          value={style.textShadowOffsetY || 3}
          onChange={onStyleUpdate}
        />
      </Kept>
      <Kept isShown={segment === BACKGROUND}>
        <ColorRow
          name="backgroundColor"
          subject="背景颜色"
          value={box.backgroundColor}
          onChange={onContainerStyleUpdate}
        />
      </Kept>
      <Kept isShown={segment === BORDER}>
        <ColorRow name="borderColor" subject="边框颜色" value={box.borderColor} onChange={onContainerStyleUpdate} />
        <ValueSlider
          name="borderWidth"
          subject="边框大小"
          maxValue={20}
          value={box.borderWidth || 0}
          onChange={onContainerStyleUpdate}
        />
        <ValueSlider
          name="borderRadius"
          subject="边框圆角"
          maxValue={100}
          value={box.borderRadius || 0}
          onChange={onContainerStyleUpdate}
        />
      </Kept>
    </View>
  );
}
