import { alerts } from './alerts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/**
 * A stand-in for the WeChat SDK, which the app doesn't contain. Calls are recorded in `nativeLog`, and nothing is sent.
 */
export const wechat = {
  /** `universalLink` is the address by which WeChat returns to the app on iOS. */
  registerApp: (appId: string, universalLink: string) =>
    nativeLog.record('WeChat', 'registerApp', appId, universalLink),
  /** Tells the user that a page of the app's WeChat mini program can't be opened, because there is no WeChat SDK. */
  openMiniProgram(path: string): void {
    nativeLog.record('WeChat', 'launchMiniProgram', { userName: deployment.get('miniProgramID'), path, type: 0 });
    alerts.show('这里还没有接入微信', '小程序不会打开。');
  },
};
