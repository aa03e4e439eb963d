import { useRef, useState } from 'react';

import type { Asked } from '@/api/endpoint';
import type { PersonalDetails } from '@/api/people';
import { useNetworkReturn } from '@/kit/useNetworkReturn';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { isAnswered } from '@/services/openReply';

import { SettingCaption, SettingSwitch } from '../SettingRow';

type Tag = Asked<typeof API.commonData.tagSetting>['type'];

interface Props {
  /** The label of the switch, such as "展示地区标签". */
  label: string;
  type: Tag;
  /** Whether the detail is visible to others. Undefined means that it is hidden. */
  isShown?: boolean;
  change: (request: () => Promise<unknown>, onDone: () => void) => void;
}

/** Returns whether a detail is visible to others. */
const isShownIn: Record<Tag, (details: PersonalDetails) => boolean | undefined> = {
  gender: ({ user_information_info: personal }) => personal?.gender_is_show,
  birthday: ({ user_information_info: personal }) => personal?.birthday_is_show,
  location: ({ location_info: region, user_information_info: personal }) =>
    region?.is_show ?? personal?.location_is_show,
  universities: ({ universitie_info: school, user_information_info: personal }) =>
    school?.is_show ?? personal?.universities_is_show,
  'social-contact': ({ social_contact_list: accounts }) => accounts?.[0]?.is_show,
};

/** A switch that shows or hides a detail on the user's page. It only moves after the service has saved the change. */
export function TagSwitch({ label, type, isShown = false, change }: Props) {
  const [changed, setShown] = useState<boolean>();
  /** Whether a change may have been saved although its response was lost. */
  const isUnsure = useRef(false);

  function showSaved() {
    let saved = false;
    const load = async () => {
      const { data = {} } = await ask(API.commonData.socialContactInfo, { userId: User.userid });
      saved = isShownIn[type](data) ?? false;
      isUnsure.current = false;
    };
    change(load, () => setShown(saved));
  }
  useNetworkReturn(() => isUnsure.current && showSaved());

  const save = (value: boolean) =>
    post({ url: API.commonData.tagSetting, data: { type, is_show: value } }).catch((failure) => {
      isUnsure.current = !isAnswered(failure);
      if (isUnsure.current) showSaved();
      throw failure;
    });
  const toggle = (value: boolean) =>
    change(
      () => save(value),
      () => setShown(value),
    );
  return (
    <>
      <SettingCaption>是否在个人中心展示标签</SettingCaption>
      <SettingSwitch label={label} value={changed ?? isShown} onChange={toggle} />
    </>
  );
}
