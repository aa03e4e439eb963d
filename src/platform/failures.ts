/** The error of a request that received no response, or whose file couldn't be read. */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly code: 'NETWORK' | 'TIMEOUT' | 'FILE',
  ) {
    super(message);
  }
}

/** The error of a browser that stores nothing for the page, because the user has disabled cookies. */
export class ForbiddenStorage extends Error {}

/** The error for a file that the app can't use. Its message tells the user why. */
export class RefusedFile extends Error {}
