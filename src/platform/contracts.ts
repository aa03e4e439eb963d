/**
 * What the app asks of the machine it runs on. Each facility is one object, exported under the name
 * of its file: `files` from `@/platform/files`, `album` from `@/platform/album`, and so on. A facility
 * that phones and browsers do differently has two files, `album.ts` and `album.web.ts`, with the same
 * export; nothing above this folder asks which of them is running.
 *
 * Every promise rejects with an `Error` whose `message` says what happened.
 */

import type { TextInput } from 'react-native';

import type { ThirdPartyProfile } from '@/api/account';

/** Ends a subscription. */
export type Unsubscribe = () => void;

// ---------------------------------------------------------------- the machine

/** `system`: which system's looks and rules hold. A browser draws and behaves as iOS does. */
export interface System {
  readonly os: 'ios' | 'android';
  /** Android's API level; 0 elsewhere. */
  readonly apiLevel: number;
  /** Device pixels to a point. */
  readonly pixelRatio: number;
  /** The room the app has: the whole window on phones, the phone-wide column in a browser. */
  windowSize(): { width: number; height: number };
  /** The physical screen, bars included. */
  screenSize(): { width: number; height: number };
  onWindowSize(listener: (size: { width: number; height: number }) => void): Unsubscribe;
  /** Height of Android's status bar; 0 elsewhere. */
  readonly androidStatusBarHeight: number;
  /** How far clock and camera reach into an iPhone's window, as the phone itself says; 0 where it doesn't. */
  readonly iPhoneTopInset: number;
  /** A browser keeps its window clear of status bar, notch and home line; on iPhones the app lies under them. */
  readonly isBrowser: boolean;
  /** Begins anew, as if the app had been closed. */
  restart(): void;
}

export type AppStateName = 'active' | 'inactive' | 'background';

/** `appState` */
export interface AppStates {
  current(): AppStateName;
  onChange(listener: (state: AppStateName) => void): Unsubscribe;
}

/** `device`: read only after the user has accepted the privacy terms. */
export interface Device {
  /** False where the system's own shop asks for the consent to the privacy terms: iOS release builds. */
  readonly needsConsent: boolean;
  describe(): Promise<{
    appVersion: string;
    buildNumber: string;
    bundleId: string;
    /** The same value at every start on this phone or in this browser. */
    uniqueId: string;
    model: string;
    systemName: string;
    systemVersion: string;
  }>;
  manufacturer(): Promise<string>;
}

/** `deployment`: the settings of the deployment (hosts, accounts, secrets), given from outside the source. */
export interface Deployment {
  /** The value of a setting, or an empty text. Names are listed in `services/deploymentSettings.ts`. */
  get(name: string): string;
}

/** `backKey`: the back key of Android, the back button of a browser and its Escape key. The newest listener answers first. */
export interface BackKey {
  readonly available: boolean;
  /** The listener returns true when it has handled the press. Escape never leaves the app. */
  addListener(listener: (byEscape?: boolean) => boolean): Unsubscribe;
}

/** `statusBar` */
export interface StatusBarControl {
  setHidden(hidden: boolean): void;
  setStyle(style: 'light-content' | 'dark-content' | 'default'): void;
  /** Android: draw beneath the bar (`translucent`) or keep it opaque in a colour. */
  setBackground(color: string, translucent: boolean): void;
}

export type OrientationName = 'PORTRAIT' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT' | 'PORTRAIT-UPSIDEDOWN';

/** `orientation` */
export interface Orientation {
  lockToPortrait(): void;
  unlockAll(): void;
  onChange(listener: (orientation: OrientationName) => void): Unsubscribe;
}

/** `network` */
export interface Network {
  isConnected(): Promise<boolean>;
  onChange(listener: (connected: boolean) => void): Unsubscribe;
}

/** `appFiles`: those that the app itself consists of. */
export interface AppFiles {
  /** In a browser: begins anew with the newest files when the service has others than this page came with. */
  renewIfUpdated(): Promise<void>;
}

/** `tabs`: a browser may have the app open several times, on one store. */
export interface Tabs {
  /** Runs the step while no other tab is in one of the same name. */
  exclusively<Result>(name: string, step: () => Promise<Result>): Promise<Result>;
  /** Takes a lock until its answer is called or the tab is closed. Null while somebody has it. */
  hold(name: string): Promise<(() => void) | null>;
  /** From 0: what tells this tab from the others that are open. */
  place(): Promise<number>;
  openPlaces(): Promise<number[]>;
  /** What this tab finds again after a reload, and no other tab. A phone app begins anew. */
  keep(name: string, text: string): void;
  kept(name: string): string | null;
  forget(name: string): void;
}

/** `links`: other apps, shops and the system's settings. */
export interface Links {
  canOpen(address: string): Promise<boolean>;
  open(address: string): Promise<void>;
  /** The app's own page in the system's settings; a browser tells the user where its own are. False when neither is possible. */
  openSettings(): Promise<boolean>;
}

/** `clipboard` */
export interface ClipboardControl {
  setText(text: string): Promise<void>;
}

/** `qrCode` */
export interface QrReader {
  /** The text of the code in a picture file; null when there is none. */
  read(uri: string): Promise<string | null>;
}

/** `contacts`: the phone's address book; a browser has none and answers the one that the deployment sets for it. */
export interface Contacts {
  list(): Promise<{ name: string; mobiles: string[] }[]>;
}

/** `keyboard`: the one on the screen, and in a browser also the one in front of it. */
export interface KeyboardControl {
  /**
   * Told where the keyboard's upper edge lies, in points from the top of the app, whenever it comes or
   * moves, and null when it goes. A keyboard beside the screen lies at the app's foot while a text field
   * has the focus.
   */
  onChange(listener: (top: number | null) => void): Unsubscribe;
  /** Whether letters are being turned into characters. Phones don't tell. */
  isComposing(): boolean;
  /** Puts the cursor into a field, and brings the keyboard. */
  callFor(field: Pick<TextInput, 'focus' | 'blur' | 'isFocused'> | null): void;
  dismiss(): void;
}

// ---------------------------------------------------------------- asking the user

export interface AlertButton {
  text: string;
  onPress?: () => void;
}

/** `alerts`: the system's modal alert; in a browser a dialogue of our own. */
export interface Alerts {
  /**
   * Without buttons there is one, "确定". It closes by its buttons alone. A picture shows where the alert
   * can hold one, which is in a browser.
   */
  show(title: string, message?: string, buttons?: AlertButton[], picture?: string): void;
}

export type PermissionKind = 'photos' | 'location' | 'contacts' | 'camera';
export type PermissionStatus = 'granted' | 'denied' | 'blocked' | 'unavailable';

/** `permissionService` */
export interface PermissionService {
  check(kind: PermissionKind): Promise<PermissionStatus>;
  request(kind: PermissionKind): Promise<PermissionStatus>;
  requestNotifications(kinds: ('alert' | 'sound')[]): Promise<PermissionStatus>;
}

// ---------------------------------------------------------------- storage

/** `keyValue`: texts by raw key. Writes land in the order in which they were called, awaited or not. */
export interface KeyValueStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  getAllKeys(): Promise<string[]>;
}

/** `secrets`: the phone's secure store. A browser has none: there it is the app's own store, and readable to whoever uses the machine. */
export type SecretStore = Pick<KeyValueStore, 'getItem' | 'setItem' | 'removeItem'>;

export interface DownloadOptions {
  onProgress?: (received: number, total: number) => void;
  headers?: Record<string, string>;
}

export interface Download {
  /**
   * Resolves when the file is complete at its place; on failure or cancelling nothing stays behind.
   * Header names are in lower case.
   */
  done: Promise<{ path: string; status: number; headers: Record<string, string> }>;
  cancel(): void;
}

/**
 * `files`: files and folders by path. A path is also an address that image, video and font views can
 * show, and stays good after a restart or a reload of the page.
 */
export interface Files {
  /** The app's folder for documents (no slash at its end). */
  readonly documentPath: string;
  /** For what can be fetched or made again: phones leave it out of backups, and clear it away when they are full. */
  readonly cachePath: string;
  /** Where pictures and videos lie that the app makes on its way, such as finished and cropped ones. */
  readonly workFolders: string[];
  /** The app's private folder, where installed bundles lie. */
  readonly privatePath: string;
  /** True for an address that this store holds: a file of this phone or browser. */
  isLocal(address: string): boolean;
  /** Makes a folder and those above it; an existing one is no error. */
  makeFolder(path: string): Promise<void>;
  exists(path: string): Promise<boolean>;
  size(path: string): Promise<number>;
  /** The names in a folder. */
  list(folder: string): Promise<string[]>;
  /** Removing what is not there is no error. A folder goes with its contents. */
  remove(path: string): Promise<void>;
  /** Replaces the target in one step: a failure leaves the old one. */
  move(from: string, to: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  readText(path: string): Promise<string>;
  writeText(path: string, text: string): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeBase64(path: string, base64: string): Promise<void>;
  /** MD5 as 32 lower-case hex digits. */
  md5(path: string): Promise<string>;
  /** Unpacks into a folder; an entry that would leave the folder fails the whole. */
  unzip(archive: string, folder: string): Promise<void>;
  download(url: string, to: string, options?: DownloadOptions): Download;
}

// ---------------------------------------------------------------- network

export interface HttpAnswer {
  status: number;
  /** By their names in lower case. */
  headers: Record<string, string>;
  text: string;
}

export interface HttpOptions {
  headers?: Record<string, string>;
  /** Milliseconds; 0 or absent: no time-out. */
  timeout?: number;
  /** True: the time-out counts from the last progress, not from the start. */
  timeoutWithoutProgress?: boolean;
  onUploadProgress?: (progress: { loaded: number; total: number }) => void;
  onDownloadProgress?: (progress: { loaded: number; total: number }) => void;
}

export type FormPart =
  { name: string; value: string } | { name: string; path: string; filename: string; type?: string };

/**
 * `http`: answers whatever the status. Failures of the transport reject with an `HttpError`, whose
 * `message` is "Network Error" for a lost connection and "timeout of N ms exceeded" for a time-out.
 */
export interface Http {
  post(url: string, body: string, options?: HttpOptions): Promise<HttpAnswer>;
  /** Sends the parts in their order; files are streamed from their paths. An unreadable file rejects with code "FILE". */
  postForm(url: string, parts: FormPart[], options?: HttpOptions): Promise<HttpAnswer>;
}

// ---------------------------------------------------------------- pictures, sound, video

export interface PictureSize {
  width: number;
  height: number;
}

export type PictureFormat = 'JPEG' | 'PNG';

/** `pictures`: every result is a new file in the cache folder. */
export interface Pictures {
  /** Decoded size in pixels, as the picture is shown (its EXIF rotation applied). */
  measure(uri: string): Promise<PictureSize>;
  /** Fits a square of `maxSide`, keeping the proportions; `enlarge` also makes small ones larger. Quality 0 to 100. */
  resize(
    uri: string,
    options: { maxSide: number; format?: PictureFormat; quality?: number; enlarge?: boolean },
  ): Promise<PictureSize & { uri: string }>;
  /** Exactly this size. */
  resizeTo(
    uri: string,
    options: PictureSize & { format?: PictureFormat; quality?: number },
  ): Promise<PictureSize & { uri: string }>;
  crop(
    uri: string,
    area: PictureSize & { x: number; y: number },
    options?: { format?: PictureFormat; quality?: number; scaleTo?: PictureSize },
  ): Promise<PictureSize & { uri: string }>;
  /** EXIF fields by their names; an empty record when the picture has none. */
  exif(uri: string): Promise<Record<string, unknown>>;
  /** The first bytes of its file, for the functions of `pictureBytes`. */
  readStart(uri: string): Promise<Uint8Array>;
  /** The local copy of a remote picture, or null when there is none yet. */
  cachedPath(url: string): Promise<string | null>;
  /** The local copy of a remote picture, fetched when needed. */
  cache(url: string): Promise<string>;
  /** Finds what earlier runs of the app have made on their way; to be called before this one makes any. */
  findLeft(): void;
  /** Removes that. What a draft, the album or anything else that is stored still names stays. */
  clearLeft(): Promise<void>;
  /** Of all local copies, and of what earlier runs have left, in bytes. */
  cacheSize(): Promise<number>;
  /** Removes both, as far as nothing stored names them. */
  clearCache(): Promise<void>;
}

export interface SoundOptions {
  /** At its end it begins anew. */
  loop?: boolean;
  /** It plays along with a video, which has a sound of its own. */
  isWithVideo?: boolean;
  /**
   * The sound has stopped without being asked to: it has ended, another one has begun, or, with `hasFailed`, it can't be
   * played, such as when its file is gone.
   */
  onStop?: (hasFailed: boolean) => void;
}

export interface Sound {
  /** Goes on where it was paused; after its end it starts again. */
  play(): void;
  pause(): void;
  /** Stops the sound for good. */
  release(): void;
}

/**
 * `audio`: music and other sounds without a picture, by file or web address. One sounds at a time: a new
 * one stops the one before. A browser may hold the first sound back until the user taps or types.
 */
export interface AudioControl {
  open(uri: string, options?: SoundOptions): Sound;
}

export interface AlbumAsset {
  /** The album's own id of the asset. */
  id: string;
  uri: string;
  filename: string;
  width: number;
  height: number;
  fileSize: number;
  type: 'photo' | 'video';
  /** Seconds; 0 for a photo. */
  playableDuration: number;
  /** Unix seconds. */
  timestamp: number;
  /** A still picture to show in a grid, small where the machine has one. */
  thumb: string;
  location?: { latitude: number; longitude: number };
}

export type AlbumType = 'Photos' | 'Videos' | 'All';

/** `album`: the phone's photos, newest first; in a browser an album of the app's own with sample pictures. */
export interface Album {
  albums(type: AlbumType): Promise<{ id: string; title: string; count: number }[]>;
  /** How many assets there are, in albums or not. */
  count(type: AlbumType): Promise<number>;
  /** A page of assets. `after` is the cursor that the page before gave. */
  assets(options: {
    type: AlbumType;
    albumId?: string;
    first: number;
    after?: string;
  }): Promise<{ assets: AlbumAsset[]; cursor: string | null }>;
  /** Resolves once the file is in the album named "Quillet"; a browser also downloads it. */
  save(path: string, type?: 'photo' | 'video'): Promise<AlbumAsset>;
  /** Lets the user add pictures of the machine to the album, or let the app see more of the phone's. `areStill` takes the first picture of animations. `failure`: why the first of the others wasn't taken. */
  add(type: AlbumType, options?: { areStill?: boolean }): Promise<{ added: AlbumAsset[]; failure?: unknown }>;
  /** Browsers always can; a phone when its user shares only some pictures, which is known once some were listed. */
  readonly canAdd: boolean;
  /** Where people find what `save` has saved, in their words. */
  readonly savedTo: string;
  /** Told when pictures have come or gone without the app. */
  onChange(listener: () => void): Unsubscribe;
}

export interface PickedPicture extends PictureSize {
  uri: string;
  fileName: string;
  fileSize: number;
  type: 'photo' | 'video';
  playableDuration?: number;
  exif?: Record<string, unknown>;
}

/** `picker`: the system's camera and its own picture chooser. Null when the user cancels. */
export interface Picker {
  camera(options?: { mediaType?: 'photo' | 'video' }): Promise<PickedPicture | null>;
  library(options?: { mediaType?: 'photo' | 'video' }): Promise<PickedPicture | null>;
  /**
   * Hands over the photo that the camera made while the system ended the app behind it, if there is one. When `save`
   * answers false it comes again at the next start.
   */
  rescue(save: (photo: string) => Promise<boolean>): Promise<void>;
}

/** `capture`: a drawn view as a picture file. */
export interface Capture {
  /** Milliseconds to give a view after a change. Phones don't tell when they have drawn it; a browser needs none. */
  readonly drawingTime: number;
  /** A view that hasn't changed for so long may be prepared, in milliseconds. */
  readonly rest: number;
  /**
   * Makes a picture ahead of time, between the frames of the page, as long as it `isWanted`. `view` hands it out
   * when the view still looks the same.
   */
  prepare(
    view: unknown,
    options: PictureSize & { format: PictureFormat; quality: number },
    isWanted?: () => boolean,
  ): Promise<void>;
  /**
   * Waits until pictures and fonts in the view are there, then makes a file of exactly `width` × `height`
   * pixels (the view's own size times the pixel ratio, at least twice, when absent), or of as many as the browser draws.
   * Quality 0 to 1, JPEG only.
   */
  view(
    view: unknown,
    options?: Partial<PictureSize> & { format?: PictureFormat; quality?: number },
  ): Promise<PictureSize & { uri: string }>;
}

/** `fontLoader` */
export interface FontLoader {
  /** Registers a font file under a name and answers the family to use; the same name again answers the first family. */
  register(name: string, path: string, type: 'ttf' | 'otf'): Promise<string>;
}

// ---------------------------------------------------------------- other companies' apps

/** A WeChat chat, the user's circle there, Weibo, a QQ chat, the user's own page there. */
export type ShareTarget = 'wechat' | 'circle' | 'weibo' | 'qq' | 'qzone';

export interface ShareMessage {
  /** A card that opens a web page, or a picture by its file or its web address. */
  type: 'news' | 'imageFile' | 'imageUrl';
  title: string;
  description: string;
  /** Addresses of pictures. Files have content addresses on Android, where no other app can open their paths. */
  thumbImage: string;
  imageUrl: string;
  /** The page of a card. */
  webpageUrl?: string;
  /** For large pictures, from 0 to 1: how well WeChat is to keep one, and how much smaller QQ is to make it. */
  quality?: number;
  scale?: number;
}

/** `otherApps` */
export interface OtherApps {
  isInstalled(app: 'wechat' | 'qq'): Promise<boolean>;
}

/** `sharing` */
export interface Sharing {
  /** Resolves with true when the message has gone out, with false when the user has thought better of it. */
  send(target: ShareTarget, message: ShareMessage): Promise<boolean>;
}

/**
 * `outsideSignIn`: asks another company whose account the user has there. Rejects when the user doesn't agree, and when
 * the company fails.
 */
export type OutsideSignIn = (company: ThirdPartyProfile['openid_type']) => Promise<ThirdPartyProfile>;

/** What WeChat Pay is given for an order. */
export interface WeChatOrder {
  partnerId: string;
  prepayId: string;
  nonceStr: string;
  timeStamp: string;
  package: string;
  sign: string;
}

/** What a payment kit knows of a payment. "pending": the money is on its way, or nobody can tell yet. */
export type PaymentEnd = 'paid' | 'pending' | 'failed' | 'cancelled';

/** `payments`: rejects when the kit itself fails. Whether it was paid only the server knows then. */
export interface Payments {
  pay(...order: [kit: 'wechat', order: WeChatOrder] | [kit: 'alipay', order: string]): Promise<PaymentEnd>;
}

// ---------------------------------------------------------------- position

export interface Position {
  latitude: number;
  longitude: number;
  accuracy?: number | null;
  altitude?: number | null;
}

/** `positioning` */
export interface Positioning {
  current(options: { timeout: number }): Promise<Position>;
}

// ---------------------------------------------------------------- the app's own native modules

/**
 * `nativeTools`: the app's own native module. A missing operation is undefined, and callers that may do
 * without it test for it. Nothing here pretends to have reached an outside service: what a machine
 * can't do is written to `nativeLog` (`nativeLog.ts`), where tests and developers find it.
 */
export interface NativeTools {
  isNotch?: boolean;
  /** Whether the app starts a script that it has fetched, in place of the one that it came with. */
  startsFetchedScript?: boolean;
  isDebug: string;
  setBackground?(): void;
  turnOnOrientation?(): void;
  changeStatusBarStyle?(style: string): void;
  exitApp?(): void;
  openApp?(a: unknown, b: unknown, c: unknown): void;
  installApk?(path: string): void;
  UMengProfileLogin?(id: string, provider: string): void;
  UMengEvent?(name: string, params: unknown): void;
  UMengBeginLogPageView?(page: string): void;
  UMengEndLogPageView?(page: string): void;
  getVideoThumbnail?(a: unknown, b: unknown, c: unknown, d: unknown): unknown;
  getIntentExtras?(): Promise<unknown>;
  getNotificationExtras?(answer: (extras: unknown) => void): void;
  turnOnPushService?(): Promise<unknown>;
  turnOffPushService?(): Promise<unknown>;
  getPushServiceDeviceId?(answer?: (id: string) => void): Promise<string> | void;
  isStatusBarHidden?(): Promise<string>;
  startAPNS?(): void;
  saveToCameraRoll?(path: string): Promise<unknown>;
  showDevMenu?(): void;
  getFileUri?(path: string): Promise<string>;
  removeImageContentUri?(address: string): void;
  requestAudioFocus?(take: boolean): void;
  getUserInterfaceStyle?(): Promise<string>;
  getAppMetaData?(key: string): Promise<string>;
  onPrivacyAccept?(): void;
}

/** A native module that reports by events of its own. */
export interface NativeEvents {
  addListener(event: string, listener: (payload: any) => void): Unsubscribe;
}
