/**
 * All requests to the service. `post`, `upload` and `uploadMultiple` are also global functions, detached from the
 * class, so nothing here may use `this`.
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
  /** The timeout in milliseconds. If it is absent or 0, the timeout is 20000. */
  timeout?: number;
  /** If false or null, no error message is shown, and the caller handles failures. */
  alertOnError?: boolean | null;
}

/** Returns whether an error message indicates a lost connection, a timeout or a malformed response. */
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
  // Errors with an HTTP status aren't shown to the user.
  if (failure?.response?.status) return;
  // The sign-in has expired. The app signs the user out and shows one message about it, so no request shows its own.
  if (failure?.isSignedOut && wasLogin) return;
  const message = failure?.message;
  if (typeof message === 'string' && looksLikeNetworkFailure(message)) Tools.toast('网络似乎不太给力～');
  else alertFailure(message);
}

export class Post {
  /** Returns the encrypted and signed body of a request. */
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

  /**
   * Sends a request and resolves with the fields of the response. If the request fails, shows an error message and
   * rejects.
   */
  static async post<Url extends string>(options: PostOptions<Url>): Promise<Answered<Url>> {
    const { url, data, timeout, alertOnError = true } = options;
    const { isLogin, isEnding, userid, token } = User;
    try {
      const { text } = await postSealed(url, () => Post.query(data, { userid, token }), {
        headers: { 'Content-Type': 'application/json', Accept: 'application/json' },
        timeout: timeout || usualTimeout,
      });
      return (await openReply(parseAnswer(text))) as Answered<Url>;
    } catch (failure) {
      // While the app signs the user out, open screens repeat their requests, which are refused for the same reason.
      if (alertOnError && !isEnding) showFailure(failure, isLogin);
      throw failure;
    }
  }

  static handleResponse = openReply;

  static upload = upload;
  static uploadMultiple = uploadMultiple;
  static copyAsset = copyAsset;
}
