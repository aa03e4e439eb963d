import type { StylePanelProps } from '../../../component';
import { fontPage } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { TextField } from '../../../controls/TextField';
import { ValueSlider } from '../../../controls/ValueSlider';
import { SizeAndColor } from '../SizeAndColor';
import type { SignatureRecord } from './record';

export function SignatureStylePanel(props: StylePanelProps<SignatureRecord>) {
  const { component, onStyleUpdate, onDataUpdate } = props;
  const { style, data } = component;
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
      pages={[
        { label: '样式', content: <SizeAndColor {...props} /> },
        { label: '签名', content: words },
        fontPage(component, onDataUpdate),
      ]}
    />
  );
}
