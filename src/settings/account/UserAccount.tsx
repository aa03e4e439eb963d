import { useMobile } from '@/account/useMobile';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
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
  const { mobile, changeMobile, requireMobile } = useMobile();
  const changePassword = () => requireMobile('用密码登录时，需要输入手机号', () => navigator.push('changePassword'));
  const closeAccount = () =>
    requireMobile('注销账号前，需要用短信验证码确认是您本人', () =>
      navigator.push('userCancelAccountMobile', { mobile }),
    );

  return (
    <BasePage navItems={{ title: { text: '账号与安全' } }} statusBarStyle="default">
      <SettingList>
        <SettingGroup>
          <SettingRow label="账号设置" onPress={() => navigator.push('profile')} />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="修改手机号" value={maskMobile(mobile)} onPress={changeMobile} />
          <SettingRow label="修改密码" onPress={changePassword} />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="注销账号" onPress={closeAccount} />
        </SettingGroup>
      </SettingList>
    </BasePage>
  );
}
