/**
 * The interfaces between the local service and its features.
 *
 * The service stands in for the company's servers. A single process on the loopback address provides the encrypted API,
 * uploads and pictures, fonts, the push socket and chat, and stores its data in a SQLite database.
 *
 * A feature is a file or a folder in `server/features/` and is listed in `server/features/index.ts`. It provides its
 * tables, its endpoints and its sample content.
 */
import type { Database } from 'better-sqlite3';
import type { FastifyInstance } from 'fastify';

import type { Answered, Asked } from '@/api/endpoint';
import type { LiveNotice } from '@/api/notices';
import type { PictureSize } from '@/platform/contracts';

/** The fields of a request, decrypted but not yet validated. */
export type RequestData = Record<string, any>;

/** The fields of a response. The app sees `result: 'success'` unless the handler returns a `result` of its own. */
export type ReplyData = Record<string, unknown>;

/**
 * Handles a request in a database transaction, which is committed when the handler returns and rolled back when it
 * throws. Messages over sockets, SMS and the deletion of unused files are deferred until the commit; `service.notify`
 * and the other functions of `Service` take care of that.
 *
 * The service has only one database connection, so a handler must not `await` between two writes. A handler that needs
 * to wait, for example for image processing or a slow hash, does so first and then returns a function. This function
 * does all the writing synchronously and returns the response:
 *
 *     on(api.users.changeCover, async (data, call) => {
 *       const picture = await redraw(data.base64Str, …);
 *       return () => { sql(…).run(…); return {}; };
 *     })
 *
 * Writes before the first `await` are committed even if the request fails later. Counters of failed attempts rely on
 * that.
 */
export type Handler = (data: RequestData, call: Call) => ReplyData | Promise<() => ReplyData>;

/** The size limits of a request. They are checked before its handler runs. */
export interface Limits {
  /** The maximum size of the encrypted request body, in bytes. */
  bytes: number;
  /** The maximum length of each string, in characters. */
  text: number;
  /** The maximum number of entries in each list or object. */
  list: number;
}

export interface Endpoint {
  path: string;
  handler: Handler;
  limits?: Partial<Limits>;
}

/**
 * Defines an endpoint. `path` comes from the endpoint table in `src/api`, which also determines the types of request
 * and response. Every field of the request can be missing or have the wrong type, so handlers read the fields with the
 * functions of `server/input.ts`. Only endpoints that need more than `usualLimits` pass `limits`.
 */
export const on = <Url extends string>(
  path: Url,
  handler: (
    data: { [Field in keyof Asked<Url>]?: any },
    call: Call,
  ) => (Answered<Url> & { then?: never }) | Promise<() => Answered<Url>>,
  limits?: Partial<Limits>,
): Endpoint => ({ path, handler: handler as Handler, limits });

/** Thrown by handlers to reject a request. The app shows `message` to the user and also receives `fields`. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly fields: ReplyData = {},
  ) {
    super(message);
  }
}

/** A request and its sender. A user id without a valid token counts as signed out. */
export interface Call {
  service: Service;
  /** The sender's user id; 0 when signed out. */
  userId: number;
  /** The session token sent with the request; an empty string when signed out. */
  token: string;
  /** Returns the signed-in user's id. Throws the refusal "请先登录" when the sender is signed out. */
  requireUser(): number;
  /** Converts a stored path ("/uploads/…", "/samples/…") to a URL that the sender's device can reach. */
  address(path: string): string;
  platform: 'ios' | 'android';
}

/**
 * The user for whom a record is prepared. Private fields are only included for their owner, and URLs are those that the
 * viewer's device can reach.
 */
export type Viewer = Pick<Call, 'service' | 'userId' | 'address'>;

export interface Feature {
  name: string;
  /**
   * The feature's tables as a list of migrations. The first one creates the tables, each later one changes existing
   * databases ("ALTER TABLE …"). Never change a migration that is on main: add another one.
   */
  tables?: (string | ((db: Database) => void))[];
  /** The feature's API endpoints. Each is created with `on(api.users.follow, (data, call) => …)`. */
  endpoints?: Endpoint[];
  /**
   * Registers routes outside the encrypted API: pictures, web pages, sockets. They must write to the database inside
   * `atOnce`.
   */
  routes?(app: FastifyInstance, service: Service): void;
  /**
   * Functions that add sample content, numbered like migrations. Each one runs once in every database, also in those
   * that have been in use for long. To add sample content to an existing feature, append another function.
   */
  samples?: ((service: Service) => void | Promise<void>)[];
}

export interface Service {
  db: Database;
  /** The folder in which the service stores its data: the database, uploaded files and secrets. */
  dataFolder: string;
  settings: ServiceSettings;
  files: FileKeeper;
  /**
   * Sends a notice to the user's push socket, or stores it as unread while the user is offline. Implemented by
   * `deliverNotice` of the push feature.
   */
  notify(userId: number, notice: NewNotice): void;
  /** Returns the public data of a user; undefined if the account doesn't exist. */
  person(userId: number): Person | undefined;
  /**
   * Ends the session with this token. Without a token all sessions of the user end, for example when the account is
   * closed.
   */
  signOut(userId: number, token?: string): void;
  /**
   * Registers a function that is called when sessions end, so that features can close the sockets and discard the
   * tickets that belong to these sessions.
   */
  onSignOut(listener: (userId: number, token?: string) => void): void;
  /** Sends an SMS. The local service has no SMS provider and prints the text to the console. */
  sendSms(mobile: string, text: string): void;
  /** Returns the current time in Unix seconds. Tests replace this clock. */
  now(): number;
}

export interface Person {
  user_id: number;
  username: string;
  /** The stored path of the user's avatar. `Call.address` converts it to a URL. */
  avatar: string;
  chatId: string;
}

/** Adds a saved file to the table of files, with its owner and purpose, and returns its path ("/uploads/ab/….jpg"). */
export type Keep = (about: { userId: number; scene: string }) => string;

export interface FileKeeper {
  /**
   * Writes a picture to disk, with the file extension that matches its content. The handler must call the returned
   * `Keep` among its writes; otherwise the file is deleted at the next start.
   */
  save(bytes: Buffer): Promise<Keep>;
  /** Like `save`, for a picture or video that is already on disk at the path `source`. */
  saveFile(source: string): Promise<Keep>;
  /** Converts the URL of an uploaded file to its stored path. Returns undefined unless this user uploaded the file. */
  ownPath(address: unknown, userId: number): string | undefined;
  /**
   * Returns the actual size of an uploaded picture, whatever size the request states; undefined if the size isn't
   * known.
   */
  sizeOf(path: string): PictureSize | undefined;
  read(path: string): Promise<Buffer>;
  /**
   * Protects files that a request is about to use: from now on, `removeReleased` doesn't delete files that were looked
   * up with `ownPath`. Call the returned function to end this protection.
   */
  hold(): () => void;
  /** Deletes the files whose records have been deleted. Called after every request. */
  removeReleased(): Promise<void>;
  /** Writes the pictures to disk that an update has saved. Called at start, after the update. */
  writeSamples(): Promise<void>;
  /**
   * Deletes files that have lost their record or never got one, for example because of a crash, and uploads that were
   * never published. Called at start.
   */
  sweep(): Promise<void>;
}

export interface Notice {
  eventType:
    | 'works-like'
    | 'works-comment'
    | 'new-works-v2'
    | 'works-delete'
    | 'user-follows'
    | 'mention'
    | 'user-feedback'
    | 'mood-wall-like'
    | 'mood-wall-comment'
    | 'talk-comment'
    | 'works-tip';
  message: LiveNotice;
  /** The id of the user who caused the notice; 0 for the app itself. */
  from: number;
  /** The id of the notice. An app that receives the same notice twice counts it only once. */
  objId: number;
}

/** A notice that hasn't been sent yet. `service.notify` adds its id. */
export type NewNotice = Omit<Notice, 'objId'>;

export interface ServiceSettings {
  aesKey: string;
  signingConstant: string;
  /** The mobile number of the test account. It is printed at start, together with its password. */
  testMobile: string;
  testPassword: string;
  /** The id of the user who may change the catalogue's templates from within the editor. If undefined, nobody may. */
  templateDeveloper?: number;
}
