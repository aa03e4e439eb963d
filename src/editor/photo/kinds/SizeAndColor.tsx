import type { StylePanelProps } from '../../component';
import { ColorRow } from '../../controls/ColorRow';
import { SizeSlider } from '../../controls/sizeSliders';

/** The style settings of components that have a size and a single colour. */
export function SizeAndColor({ component, page, onStyleUpdate }: StylePanelProps) {
  const { style, viewbox } = component;
  return (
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
}
