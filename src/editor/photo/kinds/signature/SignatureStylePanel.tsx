import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { fontPage } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { SizeSlider } from '../../../controls/sizeSliders';
import { TextField } from '../../../controls/TextField';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { SignatureRecord } from './record';

export function SignatureStylePanel({
  component,
  page,
  onStyleUpdate,
  onDataUpdate,
}: StylePanelProps<SignatureRecord>) {
  const { style, data, viewbox } = component;
  const look = (
    <>
      <SizeSlider
        subject="组件大小"
        minValue={50}
        maxWidth={page.width}
        value={style}
        viewbox={viewbox}
        onChange={onStyleUpdate}
      />
      <ColorRow name="color" subject="组件颜色" value={style.color || '#ffffff'} onChange={onStyleUpdate} />
    </>
  );
  const words = (
    <>
      <TextField name="text" subject="签名内容" value={data.text} onChange={onDataUpdate} />
      <ValueSlider
        name="fontSize"
        subject="文字大小"
        minValue={10}
        maxValue={60}
        value={style.fontSize || 32}
        onChange={onStyleUpdate}
      />
    </>
  );
  return (
    <PanelPages
      pages={[{ label: '样式', content: look }, { label: '签名', content: words }, fontPage(component, onDataUpdate)]}
    />
  );
}
