import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';

import { SettingCaption, SettingList, SettingRow } from '../SettingRow';
import { TagSwitch } from './TagSwitch';
import { type ProfileProps, useProfileChange } from './useProfileChange';

declare module '@/services/navigation/routes' {
  interface Routes {
    profileLocation: ProfileProps;
  }
}

export default function ProfileLocation({
  locationInfo: region,
  userInformationInfo: personal,
  _parent,
}: ProfileProps) {
  const navigator = useNavigator();
  const { change, isLoading } = useProfileChange({ _parent });
  const choose = () =>
    navigator.push('profileLocationSelect', { _parent, locationInfo: region, parentId: 0, level: 1 });
  return (
    <BasePage navItems={{ title: { text: '地区编辑' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingCaption>所在地区</SettingCaption>
        <SettingRow
          label="地区"
          value={region?.location || '请选择您所在的地区'}
          isHint={!region?.location}
          onPress={choose}
        />
        <TagSwitch
          label="展示地区标签"
          type="location"
          isShown={region?.is_show ?? personal?.location_is_show}
          change={change}
        />
      </SettingList>
    </BasePage>
  );
}
