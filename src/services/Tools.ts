/**
 * All utilities in one object, because other parts of the system may refer to them by these names. Most members have
 * no caller in this repository. New code imports the function it needs from its module in `tools/`.
 */
import { Crypto } from './Crypto';
import { Fonts } from './Fonts';
import * as request from './legacyRequest';
import { UMeng } from './tools/analytics';
import * as dates from './tools/dates';
import { deviceTools } from './tools/device';
import * as feedback from './tools/feedback';
import * as lists from './tools/lists';
import { offlineNotice } from './tools/offlineNotice';
import * as pictures from './tools/pictures';
import { openAppUrl } from './tools/shops';
import * as texts from './tools/texts';

export const Tools = {
  ...feedback,
  ...dates,
  ...lists,
  ...texts,
  ...pictures,
  ...deviceTools,
  ...request,
  UMeng,
  openAppUrl,
  showNetInfo: offlineNotice.showNetInfo,
  hideNetInfo: offlineNotice.hideNetInfo,
  getDefaultFont: () => Fonts.getDefaultFont(),
  encrypt: Crypto.encrypt,
  decrypt: Crypto.decrypt,
  AesJsonFormat: Crypto.AesJsonFormat(),
};
