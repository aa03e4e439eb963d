import type { FormPart, Http, HttpAnswer, HttpOptions } from './contracts';
import { HttpError } from './failures';
import { formFile } from './formFile';

/** Parses the response headers. Returns them by their names in lower case. */
function readHeaders(lines: string): Record<string, string> {
  const headers: Record<string, string> = {};
  for (const line of lines.split('\n')) {
    const colon = line.indexOf(':');
    if (colon > 0) headers[line.slice(0, colon).trim().toLowerCase()] = line.slice(colon + 1).trim();
  }
  return headers;
}

/**
 * The time-out of `XMLHttpRequest` itself, in milliseconds. It is too long to matter, because `send` applies the
 * caller's time-out with a timer.
 */
const longest = 24 * 60 * 60 * 1000;

function send(url: string, body: string | FormData, options: HttpOptions = {}): Promise<HttpAnswer> {
  const { headers = {}, timeout = 0, timeoutWithoutProgress = false, onUploadProgress, onDownloadProgress } = options;
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    let clock: ReturnType<typeof setTimeout> | undefined;
    const startClock = () => {
      clearTimeout(clock);
      if (!timeout) return;
      clock = setTimeout(() => {
        reject(new HttpError(`timeout of ${timeout} ms exceeded`, 'TIMEOUT'));
        request.abort();
      }, timeout);
    };
    const report = (listener: HttpOptions['onUploadProgress']) => (event: ProgressEvent) => {
      if (timeoutWithoutProgress) startClock();
      listener?.({ loaded: event.loaded, total: event.total });
    };

    request.open('POST', url);
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    // With a listener for upload progress, browsers send a preflight request to other hosts (CORS), so it is only added
    // if it is needed.
    if (onUploadProgress || timeoutWithoutProgress) request.upload.onprogress = report(onUploadProgress);
    request.onprogress = report(onDownloadProgress);
    request.onload = () =>
      resolve({
        status: request.status,
        headers: readHeaders(request.getAllResponseHeaders() ?? ''),
        text: request.responseText,
      });
    request.onerror = () => reject(new HttpError('Network Error', 'NETWORK'));
    // By default, iOS stops a request after a minute without data, and reports it with the `timeout` event instead of
    // `error`.
    request.timeout = longest;
    request.ontimeout = request.onerror;
    request.onloadend = () => clearTimeout(clock);
    startClock();
    request.send(body);
  });
}

async function fill(form: FormData, part: FormPart) {
  if ('value' in part) {
    form.append(part.name, part.value);
    return;
  }
  const file = await formFile(part.path, part.filename, part.type).catch((failure: Error) => {
    throw new HttpError(failure.message, 'FILE');
  });
  form.append(part.name, file, part.filename);
}

export const http: Http = {
  post: send,
  async postForm(url, parts, options) {
    const form = new FormData();
    for (const part of parts) await fill(form, part);
    // The content type of a form contains the boundary between its parts. Only the browser or React Native knows it,
    // and sets the header.
    const headers = Object.entries(options?.headers ?? {}).filter(([name]) => name.toLowerCase() !== 'content-type');
    return send(url, form, { ...options, headers: Object.fromEntries(headers) });
  },
};
