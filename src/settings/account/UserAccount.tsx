import { BasePage } from '@/kit/BasePage';
import { useNavigator, useReturn } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';

import { SettingGroup, SettingList, SettingRow } from '../SettingRow';

declare module '@/services/navigation/routes' {
  interface Routes {
    userAccount: NoParams;
  }
}

const maskMobile = (mobile: string) => mobile && `${mobile.slice(0, 3)}****${mobile.slice(7)}`;

/** The account settings: profile, mobile number, password, and closing the account. */
export default function UserAccount() {
  const navigator = useNavigator();
  const { value, refresh } = useLoad(() => ask(API.profile));
  // The mobile number may have been changed on the screen that has just closed.
  useReturn(refresh);

  const user = value?.user;
  const mobile = user?.mobile ?? '';
  const changeMobile = () => navigator.push('changeMobile', { user });

  function closeAccount() {
    if (!user || mobile) return navigator.push('userCancelAccountMobile', { mobile });
    // Users who signed up with an account of another company may have no mobile number.
    alerts.show('请先绑定手机号', '注销账号前，需要用短信验证码确认是您本人', [
      { text: '取消' },
      { text: '去绑定', onPress: changeMobile },
    ]);
  }

  return (
    <BasePage navItems={{ title: { text: '账号与安全' } }} statusBarStyle="default">
      <SettingList>
        <SettingGroup>
          <SettingRow label="账号设置" onPress={() => navigator.push('profile')} />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="修改手机号" value={maskMobile(mobile)} onPress={changeMobile} />
          <SettingRow label="修改密码" onPress={() => navigator.push('changePassword')} />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="注销账号" onPress={closeAccount} />
        </SettingGroup>
      </SettingList>
    </BasePage>
  );
}
