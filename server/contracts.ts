/**
 * How the local service is put together. It stands in for the company's servers: the API in its
 * encrypted envelope, uploads and pictures, fonts, the push socket and chat, in one process on the
 * loopback address with a SQLite file.
 *
 * A feature is a file or a folder in `server/features/`, listed in `server/features/index.ts`. It brings
 * its tables, its endpoints and its sample content.
 */
import type { Database } from 'better-sqlite3';
import type { FastifyInstance } from 'fastify';

import type { Answered, Asked } from '@/api/endpoint';
import type { LiveNotice } from '@/api/notices';
import type { PictureSize } from '@/platform/contracts';

/** The fields of a request, opened from its envelope and not yet checked. */
export type RequestData = Record<string, any>;

/** What an endpoint answers. `result` "success" is added when it has none. */
export type ReplyData = Record<string, unknown>;

/**
 * All that a handler writes is kept at once when it answers, and none of it when it throws. What goes out by
 * socket or SMS, and files that nobody needs any more, wait until then; `service.notify` and the like see to it.
 *
 * There is one connection, so nothing may wait between two writes. A handler that has to wait, for a picture
 * or a slow hash, does so first and then answers the rest, a function that writes at a stretch:
 *
 *     on(api.users.changeCover, async (data, call) => {
 *       const picture = await redraw(data.base64Str, …);
 *       return () => { sql(…).run(…); return {}; };
 *     })
 *
 * What it writes before it first waits is kept whatever comes of the request, such as a counted try.
 */
export type Handler = (data: RequestData, call: Call) => ReplyData | Promise<() => ReplyData>;

/** How much a request may hold. It is looked at before anything else is done. */
export interface Limits {
  /** Of the request as it arrives. */
  bytes: number;
  /** Characters of a text. */
  text: number;
  /** Entries of a list. */
  list: number;
}

export interface Endpoint {
  path: string;
  handler: Handler;
  limits?: Partial<Limits>;
}

/**
 * Answers a path of the endpoint table, which says what is asked there and answered. Every field may be
 * missing or of another kind: `server/input.ts` reads them. `limits`: only where the usual ones are too low.
 */
export const on = <Url extends string>(
  path: Url,
  handler: (
    data: { [Field in keyof Asked<Url>]?: any },
    call: Call,
  ) => (Answered<Url> & { then?: never }) | Promise<() => Answered<Url>>,
  limits?: Partial<Limits>,
): Endpoint => ({ path, handler: handler as Handler, limits });

/** Thrown by a handler: the app shows `message` to the user. `fields` travel along. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly fields: ReplyData = {},
  ) {
    super(message);
  }
}

/** One request and who sent it. The token has been checked: an id without its token counts as signed out. */
export interface Call {
  service: Service;
  /** 0 when signed out. */
  userId: number;
  /** The token that the request came with; empty when signed out. */
  token: string;
  /** The signed-in user's id; refuses with "请先登录" when there is none. */
  requireUser(): number;
  /** A stored address ("/uploads/…", "/samples/…") as this caller reaches it. */
  address(path: string): string;
  platform: 'ios' | 'android';
}

/** Who looks at a record: private things show to their owner alone, addresses are those this person reaches. */
export type Viewer = Pick<Call, 'service' | 'userId' | 'address'>;

export interface Feature {
  name: string;
  /**
   * The feature's tables in steps: the first makes them, each later one changes what data folders have by
   * then ("ALTER TABLE …"). A step that has been on main stays as it is; what comes after it is a new one.
   */
  tables?: (string | ((db: Database) => void))[];
  /** `on(api.users.follow, (data, call) => …)` */
  endpoints?: Endpoint[];
  /** Routes outside the envelope: pictures, pages, sockets. What they write goes through `atOnce`. */
  routes?(app: FastifyInstance, service: Service): void;
  /**
   * Sample content in steps, too. Each runs once in every data folder, also in those that people have used
   * for long: a new feature brings its first, a feature that stands already one more.
   */
  samples?: ((service: Service) => void | Promise<void>)[];
}

export interface Service {
  db: Database;
  /** Where the service keeps its files: the database, uploads, secrets. */
  dataFolder: string;
  settings: ServiceSettings;
  files: FileKeeper;
  /** Live notices to a user's push socket; kept as unread when the user is away. `deliverNotice` of the push feature does it. */
  notify(userId: number, notice: NewNotice): void;
  /** What everybody may know of a person; undefined when there is no such account. */
  person(userId: number): Person | undefined;
  /** Ends the sign-in with this token; without one, all of the person's (banned, account closed). */
  signOut(userId: number, token?: string): void;
  /** Called when sign-ins end: features close what that person has open with them. */
  onSignOut(listener: (userId: number, token?: string) => void): void;
  /** Prints what a phone company would have delivered. */
  sendSms(mobile: string, text: string): void;
  /** Unix seconds. Tests set it. */
  now(): number;
}

export interface Person {
  user_id: number;
  username: string;
  /** A stored path; `address` of a call makes it an address. */
  avatar: string;
  chatId: string;
}

/** Notes whose file it is, and answers its path ("/uploads/ab/….jpg"). */
export type Keep = (about: { userId: number; scene: string }) => string;

export interface FileKeeper {
  /** Brings a picture to the disk, under an ending that its content has. It stays when `Keep` is called among the writes. */
  save(bytes: Buffer): Promise<Keep>;
  /** The same for a picture or video that lies in this file. */
  saveFile(source: string): Promise<Keep>;
  /** The path of a file that a request names by its address; undefined unless this user sent the file here. */
  ownPath(address: unknown, userId: number): string | undefined;
  /** That of a picture as it stands, whatever its sender says; undefined where it isn't known. */
  sizeOf(path: string): PictureSize | undefined;
  read(path: string): Promise<Buffer>;
  /** Whoever asks for a file may be about to use it: from now on those stay, until the answered function is called. */
  hold(): () => void;
  /** Removes the files whose records are gone; happens after every request. */
  removeReleased(): Promise<void>;
  /** Removes what a sudden end has left behind; happens at the start. */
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
  /** The user who caused it; 0 for the app itself. */
  from: number;
  /** The notice's own id: an app that hears of it twice counts it once. */
  objId: number;
}

/** A notice gets its id when it is sent. */
export type NewNotice = Omit<Notice, 'objId'>;

export interface ServiceSettings {
  aesKey: string;
  signingConstant: string;
  /** The account for trying the app: its sign-in is printed at the start. */
  testMobile: string;
  testPassword: string;
  /** Id of the account that may change templates from within the editor; absent: nobody may. */
  templateDeveloper?: number;
}
