/**
 * An older way to send requests, which reports the result through callbacks. In contrast to `Post`, it sends fewer
 * fields, its timeout only counts time without progress, and a response is successful only if its `result` is
 * "success".
 */
import type { HttpOptions } from '@/platform/contracts';

import type { SignedEnvelope } from './cipher';
import { Crypto } from './Crypto';
import { alertFailure, deviceFields, postSealed } from './requestParts';
import { tidyAnswer } from './tidyAnswer';

/**
 * The timeout for a request without any progress, in milliseconds. Without it, the user would wait forever on a dead
 * connection.
 */
const longestSilence = 20_000;

export interface Sender {
  userid: number;
  token: string | null;
}

export interface LegacyRequest extends Pick<HttpOptions, 'onUploadProgress' | 'onDownloadProgress'> {
  url: string;
  data?: object;
  /** The user who sends the request, if not the signed-in one. Used while a new account is being completed. */
  _user?: Sender;
  alertOnError?: boolean;
  success: (outcome: any) => void;
  error?: (failure: any) => void;
}

/** Returns the URL with the device information as query parameters. */
export function getURL(url: string): string {
  const { deviceID, ...fields } = deviceFields();
  const parameters = Object.entries({ deviceID, ...fields }).map(([name, value]) => `${name}=${value}`);
  return url + (url.indexOf('?') > 0 ? '&' : '?') + parameters.join('&');
}

function seal(data?: object, user?: Sender): string {
  const sender = user && { _userid: user.userid, _token: user.token };
  return Crypto.buildSignedEncryptData({ ...data, ...deviceFields(), ...sender }, false);
}

export function query(data?: object, user?: Sender): SignedEnvelope {
  return JSON.parse(seal(data, user));
}

function fail({ alertOnError = true, error }: LegacyRequest, failure: unknown, message?: string): void {
  error?.(failure);
  if (alertOnError) alertFailure(message);
}

export function handleResponse(body: any, request: LegacyRequest): void {
  let reply;
  try {
    reply = JSON.parse(Crypto.decrypt(body.response));
  } catch (failure) {
    return fail(request, failure);
  }
  const outcome: Record<string, any> = tidyAnswer({ result: body.result, ...reply });
  if (body.result === 'success') request.success(outcome);
  else fail(request, outcome, outcome.message);
}

async function send(request: LegacyRequest): Promise<any> {
  const { url, data, _user = User, onUploadProgress, onDownloadProgress } = request;
  const { status, text } = await postSealed(url, () => seal(data, _user), {
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    timeout: longestSilence,
    timeoutWithoutProgress: true,
    onUploadProgress,
    onDownloadProgress,
  });
  if (status < 200 || status >= 300) throw new Error(`HTTP status ${status}`);
  return JSON.parse(text);
}

/** Sends a request and returns immediately. The callbacks receive the result. */
export function post(request: LegacyRequest): void {
  send(request).then(
    (body) => handleResponse(body, request),
    (failure) => fail(request, failure),
  );
}
