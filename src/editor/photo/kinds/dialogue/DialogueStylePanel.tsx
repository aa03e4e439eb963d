import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { fontPage } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { PictureStrip } from '../../../controls/PictureStrip';
import { WidthHeightSliders } from '../../../controls/sizeSliders';
import { TextField } from '../../../controls/TextField';
import { ValueSlider } from '../../../controls/ValueSlider';
import type { DialogueRecord } from './record';

export function DialogueStylePanel({ component, page, ...edits }: StylePanelProps<DialogueRecord>) {
  const { style, containerStyle, data, viewbox, candidates = [] } = component;
  const { onStyleUpdate, onContainerStyleUpdate, onDataUpdate } = edits;

  const bubble = (
    <>
      <WidthHeightSliders
        minValue={50}
        maxWidth={page.width}
        maxHeight={page.height}
        value={containerStyle}
        viewbox={viewbox}
        onChange={onContainerStyleUpdate}
      />
      <ColorRow
        name="tintColor"
        subject="图片颜色"
        value={containerStyle?.tintColor ?? '#ffffff'}
        onChange={onContainerStyleUpdate}
      />
      {candidates.length > 0 && (
        <PictureStrip
          pictures={candidates}
          chosen={candidates.findIndex(({ image }) => image === data.backgroundImage)}
          tintColor="#fff"
          onChoose={(item) => onDataUpdate?.({ item }, true)}
        />
      )}
    </>
  );
  const letters = (
    <>
      <ColorRow name="color" subject="文字颜色" value={style.color} onChange={onStyleUpdate} />
      <ValueSlider
        name="fontSize"
        subject="文字大小"
        minValue={8}
        maxValue={60}
        value={style.fontSize || 12}
        onChange={onStyleUpdate}
      />
    </>
  );
  return (
    <PanelPages
      pages={[
        { label: '样式', content: bubble },
        { label: '文字', content: letters },
        fontPage(component, onDataUpdate),
        {
          label: '文本',
          isLate: true,
          content: <TextField name="text" subject="文本内容" multiline value={data.text} onChange={onDataUpdate} />,
        },
      ]}
    />
  );
}
