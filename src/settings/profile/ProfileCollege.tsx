import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { API } from '@/services/endpoints';
import { rememberSender } from '@/services/sender';
import { Tools } from '@/services/Tools';

import { SettingCaption, SettingList, SettingRow } from '../SettingRow';
import { chooseDay } from './chooseDay';
import { TagSwitch } from './TagSwitch';
import { type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileCollege: ProfileProps;
  }
}

interface Choice {
  universitie_id: number;
  universitie_name: string;
  admission_time?: string;
}

/** Returns the user's school as it is stored. The screen can still show another one until its request has succeeded. */
async function loadSchool() {
  const checkSender = rememberSender();
  const { data } = await post({ url: API.commonData.socialContactInfo, data: { userId: User.userid } });
  checkSender();
  return data?.universitie_info;
}

export default function ProfileCollege({ universityInfo, userInformationInfo: personal, _parent }: ProfileProps) {
  const navigator = useNavigator();
  const { change, isLoading } = useProfileChange({ _parent });
  /** The user's school, or an empty object if the user hasn't chosen one. */
  const [school, setSchool] = useState(universityInfo ?? {});

  /** Saves the user's choice. `choose` is called when earlier changes have been saved. */
  function save(choose: () => Choice | Promise<Choice>) {
    let chosen: Choice;
    void change(
      async () => post({ url: API.commonData.editUniversity, data: (chosen = await choose()) }),
      // The date of admission stays only if the user chooses the same school again.
      () => setSchool((before) => ({ ...(before.universitie_id === chosen.universitie_id && before), ...chosen })),
    );
  }
  const setUniversity = ({ id, school_name }: { id: number; school_name: string }) =>
    save(() => ({ universitie_id: id, universitie_name: school_name }));

  function selectDate() {
    const { universitie_id: id, universitie_name: name, admission_time: known } = school;
    if (!id || !name) return Tools.alert('请先选择您的学校名称');
    chooseDay(known, (admission_time) =>
      save(async () => {
        const { universitie_id = id, universitie_name = name } = (await loadSchool()) ?? {};
        return { universitie_id, universitie_name, admission_time };
      }),
    );
  }

  return (
    <BasePage navItems={{ title: { text: '学校编辑' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingCaption>学校名称</SettingCaption>
        <SettingRow
          label="学校"
          value={school.universitie_name || '请选择您的学校名称'}
          isHint={!school.universitie_name}
          onPress={() => navigator.push('profileCollegeList', { _parent: { setUniversity } })}
        />
        <SettingRow
          label="入学时间"
          value={school.admission_time || '选择你的入学时间'}
          isHint={!school.admission_time}
          onPress={selectDate}
        />
        <TagSwitch
          label="展示学校标签"
          type="universities"
          isShown={universityInfo?.is_show ?? personal?.universities_is_show}
          change={change}
        />
      </SettingList>
    </BasePage>
  );
}
