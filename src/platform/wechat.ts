import { alerts } from './alerts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/** WeChat's kit can't be had here: what the app asks of it is written to `nativeLog` and goes nowhere. */
export const wechat = {
  /** `universalLink`: by which WeChat comes back to the app on iOS. */
  registerApp: (appId: string, universalLink: string) =>
    nativeLog.record('WeChat', 'registerApp', appId, universalLink),
  /** Opens a page of the app's own mini program. */
  openMiniProgram(path: string): void {
    nativeLog.record('WeChat', 'launchMiniProgram', { userName: deployment.get('miniProgramID'), path, type: 0 });
    alerts.show('这里还没有接入微信', '小程序不会打开。');
  },
};
