import { useState } from 'react';
import { Image } from 'react-native';

import type { SocialAccount } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { platforms, platformTypes } from '@/widgets/socialPlatforms';

import { SettingCaption, SettingList, SettingRow } from '../SettingRow';
import { TagSwitch } from './TagSwitch';
import { useProfileChange } from './useProfileChange';

interface Props {
  /** The screen that shows these accounts, and must reload them: the profile or the name card. */
  _parent: { reload(): void };
  socialContactList: SocialAccount[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileSocial: Props;
  }
}

/** Lists the user's accounts on social networks. */
export default function ProfileSocial({ _parent, socialContactList }: Props) {
  const navigator = useNavigator();
  const [accounts, setAccounts] = useState(socialContactList);
  const { change, isLoading } = useProfileChange({ _parent });

  async function reload() {
    const data = { userId: User.userid };
    const answer = await post({ url: API.commonData.socialContactInfo, data }).catch(() => undefined);
    if (!answer) return;
    setAccounts(answer.data?.social_contact_list ?? []);
    _parent.reload();
  }

  const changeTag: React.ComponentProps<typeof TagSwitch>['change'] = (request, onDone) => {
    if (accounts.length === 0) Tools.alert('请先设置社交账号信息');
    else void change(request, onDone);
  };

  return (
    <BasePage navItems={{ title: { text: '社交账号编辑' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingCaption>全部社交账号</SettingCaption>
        {platformTypes.map((type) => {
          const { word, icon, hasNumber } = platforms[type];
          const account = accounts.findLast((each) => each.type === type && each.account);
          const number = account && hasNumber && account.digital_id ? `\n${word}号: ${account.digital_id}` : '';
          return (
            <SettingRow
              key={type}
              icon={<Image source={icon} style={{ width: 28, height: 28, marginRight: 12 }} />}
              label={`${word}账号`}
              value={account ? account.account + number : '点击添加'}
              isHint={!account}
              onPress={() =>
                navigator.push('profileSocialConfig', { _parent: { reload }, accountConfig: account, type })
              }
            />
          );
        })}
        <TagSwitch
          // The choice ends with the last account: a new first account is hidden again.
          key={String(accounts.length > 0)}
          label="展示社交账号标签"
          type="social-contact"
          isShown={accounts[0]?.is_show}
          change={changeTag}
        />
      </SettingList>
    </BasePage>
  );
}
