import { useState } from 'react';

import { DateWheels } from '@/widgets/dateSelect/DateWheels';

import type { EditCallback, StylePanelProps } from '../../../component';
import { fontPage } from '../../../controls/FontList';
import { PanelPages } from '../../../controls/PanelPages';
import { TextField } from '../../../controls/TextField';
import { SizeAndColor } from '../SizeAndColor';
import { type DateRecord, dayText, defaultTaboo } from './record';

export function DateStylePanel(props: StylePanelProps<DateRecord>) {
  const { component, onDataUpdate } = props;
  const { data, dateType } = component;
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
      pages={[
        { label: '样式', content: <SizeAndColor {...props} /> },
        { label: '日期', content: day },
        fontPage(component, onDataUpdate),
      ]}
    />
  );
}

/** The last date in the lunar calendar's data. */
const latest = new Date(2049, 11, 31);

function DayRow({ value, onChange }: { value?: string; onChange?: EditCallback }) {
  const [today] = useState(() => new Date());
  return (
    <DateWheels
      chosen={value ? new Date(value) : today}
      latest={latest}
      onChoose={(day) => onChange?.({ date: dayText(day) }, true)}
    />
  );
}
