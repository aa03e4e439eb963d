import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { API } from '@/services/endpoints';

import { ChoiceRow, SettingCaption, SettingList } from '../SettingRow';
import { TagSwitch } from './TagSwitch';
import { type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileGender: ProfileProps;
  }
}

const genders = [
  { gender: 'male', label: '男' },
  { gender: 'female', label: '女' },
] as const;

export default function ProfileGender({ userInformationInfo: personal, _parent }: ProfileProps) {
  const { change, isLoading } = useProfileChange({ _parent });
  const [chosen, setChosen] = useState(personal?.gender);
  const update = (gender: 'male' | 'female') =>
    change(
      () => post({ url: API.commonData.editGender, data: { gender } }),
      () => setChosen(gender),
    );
  return (
    <BasePage navItems={{ title: { text: '性别编辑' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingCaption>请选择您的性别</SettingCaption>
        {genders.map(({ gender, label }) => (
          <ChoiceRow key={gender} label={label} isChosen={chosen === gender} onPress={() => update(gender)} />
        ))}
        <TagSwitch label="展示性别标签" type="gender" isShown={personal?.gender_is_show} change={change} />
      </SettingList>
    </BasePage>
  );
}
