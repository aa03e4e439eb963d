/** What a request says of the app and the phone. */
import { system } from '@/platform/system';
import { Constants } from './Constants';

export function deviceFields() {
  const { manufacturer, model, systemName, systemVersion, uniqueId } = Constants.deviceInfo;
  return {
    version: Constants.app_version,
    bundleVersion: Constants.bundle_version,
    platform: system.os,
    rnversion: Constants.rn_version,
    deviceID: uniqueId,
    os: `${systemName} ${systemVersion}`,
    deviceModel: `${manufacturer} ${model}`,
  };
}
