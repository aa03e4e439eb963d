import { StyleSheet, View } from 'react-native';

import { suppliedFont } from '@/templates/elements/fonts';
import { shapeList } from '@/templates/elements/sealShapes';

import type { StylePanelProps } from '../../component';
import { ColorRow } from '../../controls/ColorRow';
import { localFont } from '../../controls/editorFonts';
import { FontList } from '../../controls/FontList';
import { PanelFooter } from '../../controls/PanelFooter';
import { usePanelTab } from '../../controls/panelTabs';
import { PictureStrip } from '../../controls/PictureStrip';
import { SegmentTabs } from '../../controls/SegmentTabs';
import { SheetHeader } from '../../controls/SheetHeader';
import { SizeSlider } from '../../controls/SizeSlider';
import { TextField } from '../../controls/TextField';
import { stoneOf, type YinzhangRecord } from './record';

const [STONE, FONT, WORDS] = [0, 1, 2];
const segments = [
  { value: STONE, label: '印章' },
  { value: FONT, label: '字体' },
  { value: WORDS, label: '文本' },
];

/** Seal script first, and hands in which seals are cut too. */
const sealFonts = () => [localFont('Zhuanti'), ...([43, 167, 163, 161] as const).map(suppliedFont)];

export function SealEditPanel({ component, template, ...edits }: StylePanelProps<YinzhangRecord>) {
  const { style, containerStyle, data, viewbox } = component;
  const { onStyleUpdate, onContainerStyleUpdate, onDataUpdate } = edits;
  const [segment, setSegment] = usePanelTab('seal', STONE);
  // All stay, so that their rows keep their values.
  const page = (value: number) => value !== segment && styles.closed;
  return (
    <View style={styles.panel}>
      <SheetHeader hideRightIcon>
        <SegmentTabs segments={segments} active={segment} onSelect={setSegment} />
      </SheetHeader>
      <View style={page(STONE)}>
        <SizeSlider
          minValue={20}
          maxWidth={template.width}
          initValue={containerStyle}
          viewbox={viewbox}
          onChange={onContainerStyleUpdate}
        />
        <ColorRow
          name="tintColor"
          subject="颜色"
          includeOpacity={false}
          initColor={containerStyle?.tintColor}
          onChange={onContainerStyleUpdate}
        />
        <PictureStrip
          pictures={shapeList}
          chosen={stoneOf(data.shapeIndex).index}
          onChoose={({ index }) => onDataUpdate?.({ shapeIndex: index }, true)}
        />
      </View>
      <View style={page(FONT)}>
        <ColorRow name="color" subject="颜色" includeOpacity={false} initColor={style.color} onChange={onStyleUpdate} />
        <FontList
          fonts={sealFonts()}
          initValue={typeof data.font === 'string' ? localFont(data.font) : data.font}
          scrollEnabled={false}
          onChange={onDataUpdate}
        />
      </View>
      <View style={page(WORDS)}>
        <TextField name="text" subject="文本内容" maxLength={4} initValue={data.text} onChange={onDataUpdate} />
      </View>
      <PanelFooter subject="印章编辑" />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { height: 200 },
  closed: { display: 'none' },
});
