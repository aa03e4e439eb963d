import { useState } from 'react';

import type { Asked } from '@/api/endpoint';
import { API } from '@/services/endpoints';

import { SettingCaption, SettingSwitch } from '../SettingRow';

interface Props {
  /** The label of the switch, such as "展示地区标签". */
  label: string;
  type: Asked<typeof API.commonData.tagSetting>['type'];
  /** Whether the detail is visible to others. Undefined means that it is hidden. */
  isShown?: boolean;
  change: (request: () => Promise<unknown>, onDone: () => void) => void;
}

/** A switch that shows or hides a detail on the user's page. It only moves after the service has saved the change. */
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
