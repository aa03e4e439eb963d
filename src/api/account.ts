/** Endpoints for signing in and for the user's own profile. */
import type { AppShareRecord } from './application';
import { at, type Bases } from './endpoint';
import type { AlertConfig, LoginRecord } from './people';

export interface Mobile {
  mobile: string;
}

export interface SignIn {
  user: LoginRecord;
  /** True if the user still has to choose a name. */
  requireSetUsername?: boolean;
  /** The title of `message`, which greets a new user. */
  subject?: string;
  message?: string;
}

/** A user's account at another company, as that company's sign-in SDK reports it. */
export interface ThirdPartyProfile {
  openid_type: 'wechat' | 'qq' | 'weibo' | 'apple';
  openid: string;
  /** The company's id of the user across all its apps. Only WeChat and QQ provide it. */
  unionid?: string;
  username: string;
  avatar: string;
  /** A code or token from the company's sign-in SDK. Servers that can verify it don't trust the other fields. */
  proof?: string;
}

/**
 * The response to a sign-in with an account at another company. `user` is undefined if that account isn't linked to one
 * here yet.
 */
export interface ThirdPartySignIn extends Partial<SignIn> {
  newUser?: boolean;
  /**
   * The profile as the company confirmed it to the server. Older versions of the app need it; older servers may have it
   * only here.
   */
  profile?: Omit<ThirdPartyProfile, 'proof'>;
}

/** The signed-in user's own record, with the fields that only the user sees. */
export interface ProfileRecord extends LoginRecord {
  id?: number;
  mobile?: string | null;
  birthday?: string | null;
  /** The name of the user's place, to be displayed. */
  location?: string;
}

/**
 * The changed profile of a user. It always contains all fields, because servers may replace the stored profile with it.
 */
export interface ProfileChange {
  username: string;
  sex?: string | number | null;
  birthday?: string | null;
  /** The id of the user's region. */
  location?: string | number;
  introduction?: string;
  /** Whether the user also applies for verification, which is shown as a "v" badge beside the name. */
  applyV?: boolean;
}

export interface UserConfigs extends AlertConfig {
  /** Whether others can see the works on the user's page. */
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
  /**
   * Signs in with an account at another company. If it isn't linked to an account here yet, this creates one: with a
   * mobile number, or without one for Apple accounts.
   */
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
    /**
     * Closes the account. `balance` is the wallet balance in yuan that the user saw before confirming; that money is
     * lost.
     */
    cancelAccount: at<Mobile & { code: string; reason: string; balance: number }, object>(
      `${host}users/cancel-account`,
    ),
  },
});
