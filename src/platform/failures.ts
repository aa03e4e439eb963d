/** A request that got no answer, or whose file could not be read. */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly code: 'NETWORK' | 'TIMEOUT' | 'FILE',
  ) {
    super(message);
  }
}

/** Browsers whose users forbid cookies keep nothing for a page. */
export class ForbiddenStorage extends Error {}

/** A file that the app can't use. The message tells the user why. */
export class RefusedFile extends Error {}
