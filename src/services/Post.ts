/**
 * The requests of the whole app. They are reached everywhere as `post`, `upload` and `uploadMultiple`,
 * detached from the class, so nothing here uses `this`.
 */
import type { Answered, Asked } from '@/api/endpoint';
import { Screen } from '@/theme/Screen';

import { Constants } from './Constants';
import { Crypto } from './Crypto';
import { API } from './endpoints';
import type { Sender } from './legacyRequest';
import { openReply, parseAnswer } from './openReply';
import { alertFailure, deviceFields, postSealed } from './requestParts';
import { Tools } from './Tools';
import { copyAsset, upload, uploadMultiple } from './uploads';

const usualTimeout = 20000;

export interface PostOptions<Url extends string = string> {
  url: Url;
  data?: Asked<Url>;
  /** Milliseconds; 20000 when absent or 0. */
  timeout?: number;
  /** False or null: failures are left to the caller. */
  alertOnError?: boolean | null;
}

/** Lost connections, time-outs and garbled answers, by the words that they come with. */
function looksLikeNetworkFailure(message: string): boolean {
  const hostName = /^\w+:\/\/([^/:]+)/.exec(API.host)?.[1];
  return (
    message === 'Network Error' ||
    (message.includes('timeout') && message.indexOf('exceeded') > 0) ||
    (hostName !== undefined && message.indexOf(hostName) > 0) ||
    /[Uu]nexpected|undefined/.test(message)
  );
}

function showFailure(failure: any, wasLogin: boolean): void {
  // A failure that carries an HTTP status is no news to the user.
  if (failure?.response?.status) return;
  // The sign-in has run out: the user hears of it once, from the app that signs them out.
  if (failure?.isSignedOut && wasLogin) return;
  const message = failure?.message;
  if (typeof message === 'string' && looksLikeNetworkFailure(message)) Tools.toast('网络似乎不太给力～');
  else alertFailure(message);
}

export class Post {
  /** The sealed body of a request. */
  static query(data?: object, user?: Sender): string {
    const payload = {
      ...data,
      ...deviceFields(),
      screenWidth: Screen.width,
      screenHeight: Screen.height,
      bundleId: Constants.deviceInfo.bundleId,
      channel: Constants.channel,
      ...(user && { _userid: user.userid, _userId: user.userid, _token: user.token }),
    };
    return Crypto.buildSignedEncryptData(payload, false);
  }

  /** Resolves with the fields of the reply. A failure is shown to the user, then rejects. */
  static async post<Url extends string>(options: PostOptions<Url>): Promise<Answered<Url>> {
    const { url, data, timeout, alertOnError = true } = options;
    const { isLogin, isEnding } = User;
    try {
      const { text } = await postSealed(url, () => Post.query(data, User), {
        headers: { 'Content-Type': 'application/json', Accept: 'application/json' },
        timeout: timeout || usualTimeout,
      });
      return (await openReply(parseAnswer(text))) as Answered<Url>;
    } catch (failure) {
      // Open screens ask again once the sign-in has ended, and are refused for the same reason.
      if (alertOnError && !isEnding) showFailure(failure, isLogin);
      throw failure;
    }
  }

  static handleResponse = openReply;

  static upload = upload;
  static uploadMultiple = uploadMultiple;
  static copyAsset = copyAsset;
}
