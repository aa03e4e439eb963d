import { useState } from 'react';

import type { Asked } from '@/api/endpoint';
import { API } from '@/services/endpoints';

import { SettingCaption, SettingSwitch } from '../SettingRow';

interface Props {
  /** Such as "展示地区标签". */
  label: string;
  type: Asked<typeof API.commonData.tagSetting>['type'];
  /** Absent: no. */
  isShown?: boolean;
  change: (request: () => Promise<unknown>, onDone: () => void) => void;
}

/** Whether the user's page tells this. It moves when the service has taken it. */
export function TagSwitch({ label, type, isShown = false, change }: Props) {
  const [changed, setShown] = useState<boolean>();
  const toggle = (value: boolean) =>
    change(
      () => post({ url: API.commonData.tagSetting, data: { type, is_show: value } }),
      () => setShown(value),
    );
  return (
    <>
      <SettingCaption>是否在个人中心展示标签</SettingCaption>
      <SettingSwitch label={label} value={changed ?? isShown} onChange={toggle} />
    </>
  );
}
