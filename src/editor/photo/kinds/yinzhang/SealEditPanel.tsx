/*
 * Builds the three pages on which a seal's stone, font and text are edited. The panel keeps no
 * state: its controls show values of the component and report changes through callbacks. The size
 * and colour of the stone go to the container style, the colour of the characters to the style,
 * and shape, font and text to the data.
 */
import { localFont } from '@/content/fonts/fontChoices';
import { suppliedFont } from '@/templates/elements/fonts';
import { shapeList } from '@/templates/elements/sealShapes';

import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { FontList, fontOf } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { PictureStrip } from '../../../controls/PictureStrip';
import { SizeSlider } from '../../../controls/sizeSliders';
import { TextField } from '../../../controls/TextField';
import { stoneOf, type YinzhangRecord } from './record';

/** The fonts for seals: seal script first, then other styles of calligraphy that are used for seals. */
const sealFonts = () => [localFont('Zhuanti'), ...([43, 167, 163, 161] as const).map(suppliedFont)];

export function SealEditPanel({ component, page, ...edits }: StylePanelProps<YinzhangRecord>) {
  const { style, containerStyle, data, viewbox } = component;
  const { onStyleUpdate, onContainerStyleUpdate, onDataUpdate } = edits;

  // `stoneOf` makes the strip mark the first stone if the record has no index. Choosing a stone
  // passes `true`, which `changeData` in `SealComponent` hands on to `edit` as `final`.
  const stone = (
    <>
      <SizeSlider
        minValue={20}
        maxWidth={page.width}
        value={containerStyle}
        viewbox={viewbox}
        onChange={onContainerStyleUpdate}
      />
      <ColorRow
        name="tintColor"
        subject="颜色"
        includeOpacity={false}
        value={containerStyle?.tintColor}
        onChange={onContainerStyleUpdate}
      />
      <PictureStrip
        subject="样式"
        pictures={shapeList}
        chosen={stoneOf(data.shapeIndex).index}
        onChoose={({ index }) => onDataUpdate?.({ shapeIndex: index }, true)}
      />
    </>
  );
  // This row edits `color`, the colour of the characters, while the one on the stone page edits
  // `tintColor`. Both have the same label.
  const font = (
    <>
      <ColorRow name="color" subject="颜色" includeOpacity={false} value={style.color} onChange={onStyleUpdate} />
      <FontList fonts={sealFonts()} value={fontOf(component)} scrollEnabled={false} onChange={onDataUpdate} />
    </>
  );
  // The text field is given a limit of four characters; a new seal starts with two.
  return (
    <PanelPages
      foot="印章编辑"
      pages={[
        { label: '印章', content: stone },
        { label: '字体', content: font },
        {
          label: '文本',
          content: <TextField name="text" subject="文本内容" maxLength={4} value={data.text} onChange={onDataUpdate} />,
        },
      ]}
    />
  );
}
