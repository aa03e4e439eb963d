import { deployment } from '@/platform/deployment';
import { device } from '@/platform/device';
import { wechat } from '@/platform/wechat';
import { Constants } from '@/services/Constants';

let tellRead: () => void;
/**
 * Resolves when the device information has been read: soon after the start, or after the user has accepted the privacy
 * policy.
 */
export const deviceInfoRead = new Promise<void>((resolve) => (tellRead = resolve));

/**
 * Reads the device information and stores it in `Constants`, from where every request takes it. Must not be called
 * before the user has accepted the privacy policy.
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
