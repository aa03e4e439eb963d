/**
 * Build settings, and information about the device that is read at start. Sizes and platform flags are read once, when
 * the app loads. Other parts of the system may refer to these members by name, so they stay although most have no
 * caller in this repository. New code uses `platform/system`, `theme` and `platform/deployment` directly.
 */
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { system } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { AdUnits } from './ads';
import { API } from './endpoints';

/** Device information. All fields are empty strings until the user has accepted the privacy policy. */
export interface DeviceInfo {
  model: string;
  manufacturer: string;
  uniqueId: string;
  systemName: string;
  systemVersion: string;
  /** The build number of the app. */
  versionCode: string;
  bundleId: string;
}

const noDevice: DeviceInfo = {
  model: '',
  manufacturer: '',
  uniqueId: '',
  systemName: '',
  systemVersion: '',
  versionCode: '',
  bundleId: '',
};

const isAndroid = system.os === 'android';
const isOldAndroid = isAndroid && system.apiLevel < 21;

const iosBarHeight = Screen.isNotch ? 76 : 64;
const navBarHeight = isAndroid ? (isOldAndroid ? 46 : 64) : iosBarHeight;
const statusBarHeight = isOldAndroid ? 0 : 20;
const contentHeight = Screen.height - navBarHeight;

export const Constants = {
  // folders on the device
  documentPath: files.documentPath,
  dataPath: `${files.documentPath}/data`,
  cachePath: files.cachePath,

  // versions of the app, and the device information that every request contains
  app_name: 'Quillet',
  app_version: '',
  /** The version without its dots. Can't be used to compare versions: 2.10.1 gives 2101, but 3.0.0 gives 300. */
  appVersionInt: '' as number | '',
  bundle_version: '3030',
  rn_version: '0.63.4',
  deviceModel: '',
  deviceInfo: noDevice,
  /** The app store from which the app was installed. */
  channel: 'quillet',

  // edition of the app, and platform flags
  isPro: false as boolean,
  isAndroid,
  isIOS: !isAndroid,
  isOldAndroid,
  videoPlayerEnabled: true,
  recyclerViewEnabled: false,

  // heights of bars and content, in points
  navBarHeight,
  statusBarHeight,
  contentHeight,
  contentHeightWithoutStatusBar: contentHeight + statusBarHeight,
  /** Pictures are laid out at this multiple of their size on the screen before they are captured. */
  viewShotScale: 2,

  color: {
    header_color: '#f0f0f0',
    header_text_color: '#444',
    background_color: '#f4f5f6',
    tabIcons_color: 'rgb(102,102,102)',
    tabIcons_selected_color: 'rgb(244,91,89)',
    gray: 'darkgray',
    darkgray: 'dimgray',
    yellow: '#f4d311',
    black0: 'gainsboro',
    black1: 'lightgrey',
    black2: 'darkgray',
    black3: 'gray',
    black4: '#1c1e25',
    black5: '#14151a',
    black6: 'black',
  },
  /** The border colours of stamps. If a stamp has a picture for each border colour, both lists have the same order. */
  colors: ['#fff', '#000', '#c04633', '#ffbd17'],

  // ids and keys for external services
  wechatAppID: deployment.get('wechatAppID'),
  qqAppID: deployment.get('qqAppID'),
  chatHost: deployment.get('chatHost'),
  googleAPIKey: deployment.get('googleAPIKey'),

  aesKey: deployment.get('aesKey'),
  signingConstant: deployment.get('signingConstant'),
  storage_login: '@quilletapp:login',

  defaultUserAvatar: deployment.get('defaultUserAvatar'),

  api: API,
  ad: AdUnits[system.os],
  adEnabled: false as boolean,
};
