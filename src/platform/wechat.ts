import { nativeLog } from './nativeLog';

/** WeChat's kit can't be had here: what the app asks of it is written to `nativeLog` and goes nowhere. */
export const wechat = {
  /** `universalLink`: by which WeChat comes back to the app on iOS. */
  registerApp: (appId: string, universalLink: string) => nativeLog.record('WeChat', 'registerApp', appId, universalLink),
};
