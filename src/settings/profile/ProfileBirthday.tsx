import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { API } from '@/services/endpoints';

import { SettingCaption, SettingList, SettingRow } from '../SettingRow';
import { chooseDay } from './chooseDay';
import { TagSwitch } from './TagSwitch';
import { type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileBirthday: ProfileProps;
  }
}

export default function ProfileBirthday({ user, userInformationInfo: personal, _parent }: ProfileProps) {
  const { change, isLoading } = useProfileChange({ _parent });
  const [chosen, setChosen] = useState(personal?.birthday ?? user.birthday);
  const save = (birthday: string) =>
    change(
      () => post({ url: API.commonData.editBirthday, data: { birthday } }),
      () => setChosen(birthday),
    );
  return (
    <BasePage navItems={{ title: { text: '生日编辑' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingCaption>请选择您的出生日期</SettingCaption>
        <SettingRow
          label="出生日期"
          value={chosen ?? '请选择'}
          isHint={!chosen}
          onPress={() => chooseDay(chosen, save)}
        />
        <TagSwitch label="展示年龄标签" type="birthday" isShown={personal?.birthday_is_show} change={change} />
      </SettingList>
    </BasePage>
  );
}
