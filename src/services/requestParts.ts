/** What requests have in common, of whichever kind they are. */
import { alerts } from '@/platform/alerts';
import { serviceTime, setServiceTime } from '@/platform/clock';
import type { HttpAnswer, HttpOptions } from '@/platform/contracts';
import { http } from '@/platform/http';
import { system } from '@/platform/system';

import { Constants } from './Constants';

/** What a request says of the app and the phone. */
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

/** Tells the user that a request failed, in the server's words when there are any. */
export function alertFailure(message?: string): void {
  alerts.show('提示信息', message || '服务器开小差了，请稍候重试');
}

/** In milliseconds. An answer is on its way for some time, and says when it set out to the second. */
const longestWay = 60_000;

/** Every answer says when it was made. */
function followTime({ date = '' }: HttpAnswer['headers']): void {
  const time = Date.parse(date);
  if (Math.abs(time - serviceTime()) > longestWay) setServiceTime(time);
}

/** One with a picture in it is on its way for long: a slow line brings some 10 kB a second. */
const postLong = (url: string, body: string, { timeout = 0, ...options }: HttpOptions) =>
  http.post(url, body, { ...options, timeout: timeout && timeout + 1000 * Math.floor(body.length / 10_000) });

/**
 * Posts a request that `seal` makes. The service refuses one that was made long ago, which somebody may have recorded,
 * and says what time it is: a phone whose clock is wrong makes all of its requests long ago. It is then made anew.
 */
export async function postSealed(url: string, seal: () => string, options: HttpOptions): Promise<HttpAnswer> {
  const answer = await postLong(url, seal(), options);
  const time = Number(answer.headers['x-service-time']);
  if (!time) {
    followTime(answer.headers);
    return answer;
  }
  setServiceTime(time);
  return postLong(url, seal(), options);
}
