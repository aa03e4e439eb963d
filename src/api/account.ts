/** Signing in, and what somebody tells of themselves. */
import type { AppShareRecord } from './application';
import { at, type Bases } from './endpoint';
import type { AlertConfig, LoginRecord } from './people';

export interface Mobile {
  mobile: string;
}

export interface SignIn {
  user: LoginRecord;
  /** The person has yet to choose a name. */
  requireSetUsername?: boolean;
  /** Something to tell the new person. */
  subject?: string;
  message?: string;
}

/** Somebody's account at another company, as its kit tells of it. */
export interface ThirdPartyProfile {
  openid_type: 'wechat' | 'qq' | 'weibo' | 'apple';
  openid: string;
  /** Of WeChat and QQ. */
  unionid?: string;
  username: string;
  avatar: string;
  /** What only the company can have given the app. A server that knows how to check it believes nothing else. */
  proof?: string;
}

/** Without a `user` when nobody here has the account yet. */
export interface ThirdPartySignIn extends Partial<SignIn> {
  newUser?: boolean;
  /** The account, as the company has told the server. Older apps need it, and older servers alone may know it. */
  profile?: Omit<ThirdPartyProfile, 'proof'>;
}

/** The signed-in person's own record, with what only they see. */
export interface ProfileRecord extends LoginRecord {
  id?: number;
  mobile?: string | null;
  birthday?: string | null;
  /** As people read it. */
  location?: string;
}

/** The whole of it: servers may keep the record as it comes. */
export interface ProfileChange {
  username: string;
  sex?: string | number | null;
  birthday?: string | null;
  /** The id of a region. */
  location?: string | number;
  introduction?: string;
  /** Also applies for the "v" beside the name. */
  applyV?: boolean;
}

export interface UserConfigs extends AlertConfig {
  /** Whether others see the works on the person's page. */
  public: boolean;
}

export const accountEndpoints = ({ host }: Bases) => ({
  sendVerify: at<Mobile & { token?: string }, { timeCheck?: number }>(`${host}register/verify`),
  checkVerify: at<Mobile & { code: string; type?: string }, Partial<SignIn>>(`${host}register/checkVerify`),
  register: at<Mobile & { code: string; username: string; password: string; avatar?: string | null }, SignIn>(
    `${host}register`,
  ),
  login: at<Mobile & { password: string }, SignIn>(`${host}login`),
  logout: at<object, object>(`${host}logout`),
  /** An account that nobody here has opens a new one, with a mobile number or, for Apple's, without. */
  loginThirdParty: at<
    ThirdPartyProfile & Partial<Mobile> & { code?: string; checkUsername?: true; skipBind?: true },
    ThirdPartySignIn
  >(`${host}login/third-party`),
  resetpwdSendVerify: at<Mobile & { token?: string }, { timeCheck?: number }>(`${host}resetpwd/verify`),
  resetpwdCheckVerify: at<Mobile & { code: string }, object>(`${host}resetpwd/checkVerify`),
  resetpwd: at<Mobile & { code: string; password: string }, object>(`${host}resetpwd`),
  captcha: at<Mobile, { data: string }>(`${host}captcha`),
  verifyCaptcha: at<Mobile & { code: string }, { token: string }>(`${host}captcha/verify`),
  profile: at<object, { user: ProfileRecord; tags?: string[] }>(`${host}profile`),
  profileSave: at<ProfileChange, { user: LoginRecord }>(`${host}profile/save`),
  profileSave2: at<{ sex: string | number; birthday: string; inviteCode?: string }, { user: LoginRecord }>(
    `${host}profile/save2`,
  ),
  changeMobileSendVerify: at<Mobile & { type: 'change-mobile' }, { timeCheck?: number }>(
    `${host}profile/change-mobile/verify`,
  ),
  changeMobile: at<Mobile & { code: string }, object>(`${host}profile/change-mobile`),
  changePassword: at<{ oldPassword: string; newPassword: string }, SignIn>(`${host}profile/change-password`),
  changeAvatar: at<{ base64Str: string }, { user: LoginRecord }>(`${host}profile/avatar`),
  getUserInfo: at<object, { user: LoginRecord; shareAppInfo?: AppShareRecord }>(`${host}userinfo`),
  userConfigs: at<object, { config?: UserConfigs }>(`${host}users/configs`),
  setUserConfigs: at<Partial<UserConfigs>, object>(`${host}users/configs/update`),
  users: {
    changeCover: at<{ base64Str: string }, { user?: LoginRecord }>(`${host}profile/cover`),
    applyVCheck: at<object, object>(`${host}profile/check-apply-v`),
    applyV: `${host}proifle/apply-v`,
    configs: `${host}users/configs/update`,
    switchPro: at<{ isPro: boolean }, object>(`${host}users/switch-pro`),
    /** `balance`: what the user was told is in the wallet, in yuan. It goes with the account. */
    cancelAccount: at<Mobile & { code: string; reason: string; balance: number }, object>(
      `${host}users/cancel-account`,
    ),
  },
});
