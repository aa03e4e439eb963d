/** Functions that all kinds of requests share. */
import { alerts } from '@/platform/alerts';
import { serviceTime, setServiceTime } from '@/platform/clock';
import type { HttpAnswer, HttpOptions } from '@/platform/contracts';
import { http } from '@/platform/http';
import { system } from '@/platform/system';

import { Constants } from './Constants';

/** Returns the information about the app and the device that every request contains. */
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

/** Shows an alert that a request has failed, with the server's message if there is one. */
export function alertFailure(message?: string): void {
  alerts.show('提示信息', message || '服务器开小差了，请稍候重试');
}

/**
 * Milliseconds by which the app's clock may differ from the time in a response. That time is in whole seconds, and the
 * response has been on its way since.
 */
const longestWay = 60_000;

/** Adjusts the app's clock to the time in the `Date` header, which every response contains. */
function followTime({ date = '' }: HttpAnswer['headers']): void {
  const time = Date.parse(date);
  if (Math.abs(time - serviceTime()) > longestWay) setServiceTime(time);
}

/**
 * Sends a request, with a longer timeout if its body contains a picture: slow connections transfer about 10 kB per
 * second.
 */
const postLong = (url: string, body: string, { timeout = 0, ...options }: HttpOptions) =>
  http.post(url, body, { ...options, timeout: timeout && timeout + 1000 * Math.floor(body.length / 10_000) });

/**
 * Sends the request that `seal` creates. To prevent replay attacks, the service refuses requests that were created long
 * ago, and responds with the current time. This also happens if the device's clock is wrong. The app's clock is then
 * adjusted, and a new request is created.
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
