import { deployment } from '@/platform/deployment';
import { device } from '@/platform/device';
import { wechat } from '@/platform/wechat';
import { Constants } from '@/services/Constants';

let tellRead: () => void;
/** Settles once the device information is there: soon after the start, or after the user's consent. */
export const deviceInfoRead = new Promise<void>((resolve) => (tellRead = resolve));

/**
 * Reads what tells this phone from others and puts it where every request takes it from. Not to be
 * called before the user has accepted the privacy terms.
 */
export async function readDeviceInfo(): Promise<void> {
  const { appVersion, buildNumber, bundleId, ...phone } = await device.describe();
  const deviceInfo = { ...phone, manufacturer: '', versionCode: buildNumber, bundleId };
  Object.assign(Constants, {
    app_version: appVersion,
    appVersionInt: parseInt(appVersion.replaceAll('.', ''), 10),
    deviceModel: phone.model,
    deviceInfo,
  });
  tellRead();
  wechat.registerApp(Constants.wechatAppID, deployment.get('universalLink'));
  deviceInfo.manufacturer = await device.manufacturer();
}
