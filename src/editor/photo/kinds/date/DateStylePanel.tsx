import { useState } from 'react';

import { DateWheels } from '@/widgets/dateSelect/DateWheels';

import type { EditCallback, StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { FontPage } from '../../../controls/FontPage';
import { PanelPages } from '../../../controls/PanelPages';
import { SizeSlider } from '../../../controls/SizeSlider';
import { TextField } from '../../../controls/TextField';
import { type DateRecord, defaultTaboo } from './record';

export function DateStylePanel({ component, page, onStyleUpdate, onDataUpdate }: StylePanelProps<DateRecord>) {
  const { style, data, viewbox, dateType } = component;
  const look = (
    <>
      <SizeSlider subject="组件大小" minValue={50} maxWidth={page.width} initValue={style} viewbox={viewbox} onChange={onStyleUpdate} />
      <ColorRow name="color" subject="组件颜色" initColor={style.color || '#ffffff'} onChange={onStyleUpdate} />
    </>
  );
  const day = (
    <>
      {dateType === 'Date3' && (
        <TextField name="taboo" subject="宜忌内容" initValue={data.taboo || defaultTaboo} onChange={onDataUpdate} />
      )}
      <DayRow initValue={data.date} onChange={onDataUpdate} />
    </>
  );
  return (
    <PanelPages
      name="date"
      rightIcon="md-checkmark"
      pages={[
        { label: '样式', content: look },
        { label: '日期', content: day },
        { label: '字体', content: <FontPage component={component} onChange={onDataUpdate} />, isLate: true },
      ]}
    />
  );
}

/** The last day that the lunar calendar reaches. */
const latest = new Date(2049, 11, 31);

function DayRow({ initValue, onChange }: { initValue?: string; onChange?: EditCallback }) {
  const [chosen, setChosen] = useState(() => (initValue ? new Date(initValue) : new Date()));
  return (
    <DateWheels
      chosen={chosen}
      latest={latest}
      onChoose={(day) => {
        setChosen(day);
        // At noon: it stays the same day when the phone travels.
        onChange?.({ date: new Date(day.getFullYear(), day.getMonth(), day.getDate(), 12).toISOString() }, true);
      }}
    />
  );
}
