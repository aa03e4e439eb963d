import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { FontList, fontOf } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { SizeSlider } from '../../../controls/sizeSliders';
import { TextField } from '../../../controls/TextField';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { QrRecord } from './record';

export function QrStylePanel({ component, page, ...edits }: StylePanelProps<QrRecord>) {
  const { style, textStyle, data, viewbox } = component;
  const { onStyleUpdate, onTextStyleUpdate, onDataUpdate } = edits;

  const look = (
    <>
      <SizeSlider minValue={20} maxWidth={page.width} value={style} viewbox={viewbox} onChange={onStyleUpdate} />
      <ValueSlider
        name="fontSize"
        subject="字号"
        minValue={8}
        maxValue={200}
        value={textStyle?.fontSize || 12}
        onChange={onTextStyleUpdate}
      />
      <ColorRow
        name="color"
        subject="颜色"
        includeOpacity={false}
        value={textStyle?.color}
        onChange={onTextStyleUpdate}
      />
      <FontList isScroll showSubject subject="字体" value={fontOf(component)} onChange={onDataUpdate} />
    </>
  );
  const words = (
    <>
      <TextField name="subject" subject="说明(底部)" value={data.subject} onChange={onDataUpdate} />
      <TextField name="description" subject="说明(顶部)" value={data.description} onChange={onDataUpdate} />
    </>
  );
  return (
    <PanelPages
      foot="二维码编辑"
      pages={[
        { label: '二维码', content: look },
        { label: '文本', content: words },
      ]}
    />
  );
}
