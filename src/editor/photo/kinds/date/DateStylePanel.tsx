import { useState } from 'react';

import { DateWheels } from '@/widgets/dateSelect/DateWheels';

import type { EditCallback, StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { fontPage } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { SizeSlider } from '../../../controls/sizeSliders';
import { TextField } from '../../../controls/TextField';
import { type DateRecord, defaultTaboo } from './record';

export function DateStylePanel({ component, page, onStyleUpdate, onDataUpdate }: StylePanelProps<DateRecord>) {
  const { style, data, viewbox, dateType } = component;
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
  const day = (
    <>
      {dateType === 'Date3' && (
        <TextField name="taboo" subject="宜忌内容" value={data.taboo || defaultTaboo} onChange={onDataUpdate} />
      )}
      <DayRow value={data.date} onChange={onDataUpdate} />
    </>
  );
  return (
    <PanelPages
      pages={[{ label: '样式', content: look }, { label: '日期', content: day }, fontPage(component, onDataUpdate)]}
    />
  );
}

/** The last day that the lunar calendar reaches. */
const latest = new Date(2049, 11, 31);

function DayRow({ value, onChange }: { value?: string; onChange?: EditCallback }) {
  const [today] = useState(() => new Date());
  return (
    <DateWheels
      chosen={value ? new Date(value) : today}
      latest={latest}
      onChoose={(day) => {
        // At noon: it stays the same day when the phone travels.
        onChange?.({ date: new Date(day.getFullYear(), day.getMonth(), day.getDate(), 12).toISOString() }, true);
      }}
    />
  );
}
