/*
 * Shows the settings of a photo or line in up to four tabs: size and look, shadow, border, and
 * covering colour. The values come from the component's record, and changes leave through the
 * callbacks for the part of the record that they belong to. Only the chosen tab is kept here. What
 * the component allows decides which tabs are offered, and whether the first one has a colour or
 * an opacity.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Kept } from '@/kit/Kept';

import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { PictureStrip } from '../../../controls/PictureStrip';
import { SegmentTabs } from '../../../controls/SegmentTabs';
import { ShadowPresetPanel } from '../../../controls/ShadowPresetPanel';
import { WidthHeightSliders } from '../../../controls/sizeSliders';
import { PercentSlider, ValueSlider } from '../../../controls/ValueSlider';
import { SheetHeader } from '../../../workbench/SheetHeader';
import type { ImageRecord } from './record';

/**
 * The values are also used in `hidden` and in the `isShown` conditions below, so all three places
 * must change together.
 */
const segments = [
  { value: 0, label: '样式' },
  { value: 1, label: '阴影' },
  { value: 2, label: '边框' },
  { value: 3, label: '蒙板' },
];

/** The record of a photo or of another component that consists of pictures, such as a line. */
type Picture = Omit<ImageRecord, 'type'> & { type: string };

/** The settings for the size, shadow, border and colour of a photo or a line. */
export function ImageStylePanel(props: StylePanelProps<Picture>) {
  // The `name` of a colour row or slider is a field in the part of the record that its callback
  // changes, such as `borderWidth` in `containerStyle`.
  const { component, page, onStyleUpdate, onContainerStyleUpdate, onShadowStyleUpdate, onDataUpdate } = props;
  const { style, containerStyle, shadowStyle, data, viewbox, canChangeColor, candidates } = component;
  // The first tab is a valid start for every component, because 0 is never in `hidden`.
  const [activeSegment, setActiveSegment] = useState(0);

  // Matches the rendering of images, which leaves out the covering colour if the picture's own
  // colour can change.
  const hasMask = !canChangeColor && component.type === 'image';
  // Each entry is the value of a tab to hide, or false or undefined. A photo with only
  // `disableShadow` gives [1, undefined, false], which leaves the tabs 0, 2 and 3. A false entry
  // doesn't hide tab 0, because `includes` doesn't convert types.
  const hidden = [component.disableShadow && 1, component.disableBorder && 2, !hasMask && 3];

  // Hiding a tab only removes its button, while the shadow and border controls stay mounted. If no
  // candidate has the current URI, `findIndex` gives -1 and none counts as chosen. Choosing one is
  // a final change at once.
  return (
    <View>
      <SheetHeader rightIcon="md-checkmark">
        <SegmentTabs
          segments={segments.filter(({ value }) => !hidden.includes(value))}
          active={activeSegment}
          onSelect={setActiveSegment}
        />
      </SheetHeader>

      {/* All tabs stay mounted, so that their controls keep their state. */}
      <Kept isShown={activeSegment === 0}>
        <WidthHeightSliders
          minValue={20}
          maxWidth={page.width}
          maxHeight={page.height}
          value={style}
          viewbox={viewbox}
          onChange={onStyleUpdate}
        />
        {canChangeColor ? (
          <ColorRow name="tintColor" subject="图片颜色" value={style.tintColor} onChange={onStyleUpdate} />
        ) : (
          <PercentSlider name="opacity" subject="不透明度" value={style.opacity} onChange={onStyleUpdate} />
        )}
        {candidates && candidates.length > 0 && (
          <PictureStrip
            pictures={candidates}
            chosen={candidates.findIndex(({ image }) => image === data.uri)}
            isWide={component.type === 'line'}
            tintColor="#fff"
            onChoose={({ image }) => onDataUpdate?.({ uri: image }, true)}
          />
        )}
      </Kept>

      <Kept isShown={activeSegment === 1}>
        <ColorRow
          name="shadowColor"
          subject="阴影颜色"
          enableNone
          value={shadowStyle?.shadowColor ?? 'none'}
          usualColor="#000000"
          onChange={onShadowStyleUpdate}
        />
        <ShadowPresetPanel component={component} onChange={onShadowStyleUpdate} />
      </Kept>

      <Kept isShown={activeSegment === 2}>
        <ColorRow
          name="borderColor"
          subject="边框颜色"
          value={containerStyle?.borderColor ?? '#000000'}
          onChange={onContainerStyleUpdate}
        />
        <ValueSlider
          name="borderWidth"
          subject="边框大小"
          maxValue={100}
          value={containerStyle?.borderWidth}
          onChange={onContainerStyleUpdate}
        />
        <ValueSlider
          name="borderRadius"
          subject="边框圆角"
          maxValue={page.width}
          value={containerStyle?.borderRadius}
          onChange={onContainerStyleUpdate}
        />
      </Kept>

      <Kept isShown={activeSegment === 3}>
        {hasMask && (
          <ColorRow
            name="maskColor"
            subject="蒙板颜色"
            enableNone
            value={data.maskColor}
            usualOpacity={50}
            onChange={onDataUpdate}
          />
        )}
      </Kept>
    </View>
  );
}
