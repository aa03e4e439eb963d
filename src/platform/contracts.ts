/**
 * The interfaces to the device that the app runs on. Each facility is one object, exported under the name of its file:
 * `files` from `@/platform/files`, `album` from `@/platform/album`, and so on. If a facility differs between phones and
 * browsers, it has two files with the same export, `album.ts` and `album.web.ts`. Code above this folder never checks
 * which of them is running.
 *
 * Every promise rejects with an `Error` whose `message` says what happened.
 */

import type { TextInput } from 'react-native';

import type { ThirdPartyProfile } from '@/api/account';

/** Ends a subscription. */
export type Unsubscribe = () => void;

// ---------------------------------------------------------------- the device

/**
 * `system`: the window, the screen, and the operating system whose appearance and behaviour the app follows. Browsers
 * count as iOS.
 */
export interface System {
  readonly os: 'ios' | 'android';
  /** Android's API level; 0 on other systems. */
  readonly apiLevel: number;
  /** The number of device pixels per point. */
  readonly pixelRatio: number;
  /**
   * Returns the size of the app in points: the whole window on phones, and a column as wide as a phone in browsers and
   * other large windows.
   */
  windowSize(): { width: number; height: number };
  /** Returns the size of the physical screen in points, including the system's bars. */
  screenSize(): { width: number; height: number };
  onWindowSize(listener: (size: { width: number; height: number }) => void): Unsubscribe;
  /** The height of Android's status bar in points; 0 on other systems. */
  readonly androidStatusBarHeight: number;
  /** How far the status bar and the notch of an iPhone extend into the app, in points; 0 on other devices. */
  readonly iPhoneTopInset: number;
  /**
   * Whether the app runs in a browser, which keeps the status bar, the notch and the home indicator away from the page.
   * On iPhones they overlap the app.
   */
  readonly isBrowser: boolean;
  /** Restarts the app, as if the user had closed and opened it. */
  restart(): void;
}

export type AppStateName = 'active' | 'inactive' | 'background';

/** `appState`: whether the app is in the foreground or in the background. */
export interface AppStates {
  current(): AppStateName;
  onChange(listener: (state: AppStateName) => void): Unsubscribe;
}

/**
 * `device`: the model, the operating system and the id of the device. Only read them after the user has accepted the
 * privacy terms.
 */
export interface Device {
  /**
   * Whether the app itself asks the user to accept the privacy terms. False in iOS release builds, where the App Store
   * does it.
   */
  readonly needsConsent: boolean;
  describe(): Promise<{
    appVersion: string;
    buildNumber: string;
    bundleId: string;
    /** An id that is the same at every start on this phone or in this browser. */
    uniqueId: string;
    model: string;
    systemName: string;
    systemVersion: string;
  }>;
  manufacturer(): Promise<string>;
}

/** `deployment`: the settings of the deployment (hosts, accounts, secrets), which aren't part of the source code. */
export interface Deployment {
  /** Returns the value of a setting, or an empty string. `services/deploymentSettings.ts` lists the names. */
  get(name: string): string;
}

/**
 * `backKey`: Android's back key, and the Back button and the Escape key in browsers. The newest listener is called
 * first.
 */
export interface BackKey {
  readonly available: boolean;
  /** The listener returns true if it has handled the key. The Escape key never closes the app. */
  addListener(listener: (byEscape?: boolean) => boolean): Unsubscribe;
}

/** `statusBar`: the appearance of the phone's status bar. */
export interface StatusBarControl {
  setHidden(hidden: boolean): void;
  setStyle(style: 'light-content' | 'dark-content' | 'default'): void;
  /** Android only: lets the app extend beneath the status bar (`translucent`), or gives the bar an opaque colour. */
  setBackground(color: string, translucent: boolean): void;
}

export type OrientationName = 'PORTRAIT' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT' | 'PORTRAIT-UPSIDEDOWN';

/** `orientation`: the orientation of the screen. */
export interface Orientation {
  lockToPortrait(): void;
  unlockAll(): void;
  onChange(listener: (orientation: OrientationName) => void): Unsubscribe;
}

/** `network`: whether the device is connected to a network. */
export interface Network {
  isConnected(): Promise<boolean>;
  onChange(listener: (connected: boolean) => void): Unsubscribe;
}

/** `appFiles`: the files of the browser app itself, such as its scripts. */
export interface AppFiles {
  /** Reloads the page if the service has a newer version of the app. Only in browsers. */
  renewIfUpdated(): Promise<void>;
}

/** `tabs`: a browser can have the app open in several tabs, which share their storage. */
export interface Tabs {
  /** Runs `step` while no other tab runs a step of the same name. */
  exclusively<Result>(name: string, step: () => Promise<Result>): Promise<Result>;
  /**
   * Acquires a lock, which is held until the returned function is called or the tab is closed. Resolves with null if
   * the lock is already held.
   */
  hold(name: string): Promise<(() => void) | null>;
  /** Returns the number of this tab, from 0. No other open tab has the same number. */
  number(): Promise<number>;
  openNumbers(): Promise<number[]>;
  /** Stores a string that only this tab can read, also after a reload. Phones don't store it. */
  keep(name: string, text: string): void;
  kept(name: string): string | null;
  forget(name: string): void;
}

/** `links`: opens web pages, other apps, app stores and the system's settings. */
export interface Links {
  canOpen(address: string): Promise<boolean>;
  open(address: string): Promise<void>;
  /**
   * Opens the app's page in the system's settings. Browsers tell the user where to find the settings of the site.
   * Resolves with false if neither is possible.
   */
  openSettings(): Promise<boolean>;
}

/** `clipboard`: copies text. */
export interface ClipboardControl {
  setText(text: string): Promise<void>;
}

/** `qrCode`: reads QR codes in pictures. */
export interface QrReader {
  /** Resolves with the text of the QR code in a picture file, or with null if there is none. */
  read(uri: string): Promise<string | null>;
}

/** `contacts`: the phone's address book. In browsers, the contacts that the deployment settings provide instead. */
export interface Contacts {
  list(): Promise<{ name: string; mobiles: string[] }[]>;
}

/** `keyboard`: the keyboard on the screen, and in browsers also a physical one. */
export interface KeyboardControl {
  /**
   * Calls the listener with the position of the keyboard's upper edge, in points from the top of the app, whenever the
   * keyboard appears or moves, and with null when it closes. A physical keyboard counts as a keyboard at the bottom
   * edge of the app while a text field has the focus.
   */
  onChange(listener: (top: number | null) => void): Unsubscribe;
  /** Whether an input method is composing characters. Phones don't report it, so this is always false there. */
  isComposing(): boolean;
  /** Whether a text field has the focus. */
  isWriting(): boolean;
  /** Focuses a text field and opens the keyboard. */
  callFor(field: Pick<TextInput, 'focus' | 'blur' | 'isFocused'> | null): void;
  dismiss(): void;
  /**
   * Returns the props of a multiline text field in which the Enter key calls `send`. Only in browsers, and only if the
   * main pointer is a mouse or trackpad. Everywhere else, and together with Shift, the key inserts a line break.
   */
  sendOnEnter(send: () => void): object;
}

// ---------------------------------------------------------------- alerts and permissions

export interface AlertButton {
  text: string;
  onPress?: () => void;
  /**
   * Whether the answer deletes something for good. If the button is pressed before the user can have read the alert, the
   * alert is shown again instead.
   */
  isFinal?: boolean;
}

/** `alerts`: the system's modal alert, or in browsers a dialog of the app's own. */
export interface Alerts {
  /**
   * Shows an alert, which only its buttons can close. By default it has a single button, "确定". Only browsers can show
   * `picture` in it.
   */
  show(title: string, message?: string, buttons?: AlertButton[], picture?: string): void;
}

export type PermissionKind = 'photos' | 'location' | 'contacts' | 'camera';
export type PermissionStatus = 'granted' | 'denied' | 'blocked' | 'unavailable';

/** `permissionService`: checks permissions and asks the user for them. */
export interface PermissionService {
  check(kind: PermissionKind): Promise<PermissionStatus>;
  request(kind: PermissionKind): Promise<PermissionStatus>;
  requestNotifications(kinds: ('alert' | 'sound')[]): Promise<PermissionStatus>;
}

// ---------------------------------------------------------------- storage

/** `keyValue`: strings by key. Writes take effect in the order of the calls, whether or not callers await them. */
export interface KeyValueStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  getAllKeys(): Promise<string[]>;
}

/**
 * `secrets`: the phone's secure storage. Browsers have none: they store secrets with the app's other data, where
 * anybody who uses the device can read them.
 */
export interface SecretStore extends Pick<KeyValueStore, 'getItem' | 'setItem' | 'removeItem'> {
  /**
   * Stores a value before the function returns, so that it is stored even if the app is closed right afterwards. Does
   * nothing if the storage fails.
   */
  setNow(key: string, value: string): void;
}

export interface DownloadOptions {
  onProgress?: (received: number, total: number) => void;
  headers?: Record<string, string>;
}

export interface Download {
  /**
   * Resolves when the complete file is at its destination. After a failure or a cancellation, no partial file remains.
   * The names of `headers` are in lower case.
   */
  done: Promise<{ path: string; status: number; headers: Record<string, string> }>;
  cancel(): void;
}

/**
 * `files`: files and folders by path. A path is also an address that image, video and font views can load. It stays
 * valid after a restart or a reload of the page.
 */
export interface Files {
  /** The app's folder for documents, without a slash at the end. */
  readonly documentPath: string;
  /**
   * The folder for files that can be downloaded or created again. Phones leave it out of backups, and may delete it
   * when storage is low.
   */
  readonly cachePath: string;
  /** The folders for the intermediate pictures and videos that the app creates, such as captured and cropped ones. */
  readonly workFolders: string[];
  /** The app's private folder, which contains installed script bundles. */
  readonly privatePath: string;
  /** Whether an address refers to a file on this phone or in this browser's file store. */
  isLocal(address: string): boolean;
  /** Creates a folder and its parent folders. It is no error if the folder exists. */
  makeFolder(path: string): Promise<void>;
  exists(path: string): Promise<boolean>;
  size(path: string): Promise<number>;
  /** Returns the names of the entries in a folder. */
  list(folder: string): Promise<string[]>;
  /** Deletes a file, or a folder with its contents. It is no error if there is none. */
  remove(path: string): Promise<void>;
  /** Moves a file and replaces the target in a single step, so that the old target is kept if this fails. */
  move(from: string, to: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  readText(path: string): Promise<string>;
  writeText(path: string, text: string): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeBase64(path: string, base64: string): Promise<void>;
  /** Returns the MD5 hash of a file as 32 lower-case hex digits. */
  md5(path: string): Promise<string>;
  /**
   * Extracts a ZIP archive into a folder. Rejects the whole archive if the path of any entry leads out of the folder.
   */
  unzip(archive: string, folder: string): Promise<void>;
  download(url: string, to: string, options?: DownloadOptions): Download;
}

// ---------------------------------------------------------------- network

export interface HttpAnswer {
  status: number;
  /** The response headers. Their names are in lower case. */
  headers: Record<string, string>;
  text: string;
}

export interface HttpOptions {
  headers?: Record<string, string>;
  /** The time-out in milliseconds. Without it, or if it is 0, the request has no time-out. */
  timeout?: number;
  /** If true, the time-out starts again whenever data is transferred, instead of limiting the whole request. */
  timeoutWithoutProgress?: boolean;
  onUploadProgress?: (progress: { loaded: number; total: number }) => void;
  onDownloadProgress?: (progress: { loaded: number; total: number }) => void;
}

export type FormPart =
  { name: string; value: string } | { name: string; path: string; filename: string; type?: string };

/**
 * `http`: sends requests and resolves with the response, whatever its status. If the connection fails, the promise
 * rejects with an `HttpError`, whose `message` is "Network Error" for a lost connection and "timeout of N ms exceeded"
 * for a time-out.
 */
export interface Http {
  post(url: string, body: string, options?: HttpOptions): Promise<HttpAnswer>;
  /**
   * Sends the parts of a form in their order, and streams files from their paths. Rejects with the code "FILE" if a
   * file can't be read.
   */
  postForm(url: string, parts: FormPart[], options?: HttpOptions): Promise<HttpAnswer>;
}

// ---------------------------------------------------------------- pictures, sound, video

export interface PictureSize {
  width: number;
  height: number;
}

export type PictureFormat = 'JPEG' | 'PNG';

/** `pictures`: measures, edits and caches pictures. Each edited picture is a new file in the cache folder. */
export interface Pictures {
  /** Returns the size of the decoded picture in pixels, as it is displayed (with its EXIF orientation applied). */
  measure(uri: string): Promise<PictureSize>;
  /**
   * Scales a picture to fit a square of `maxSide` pixels, keeping its proportions. `enlarge` also scales up smaller
   * pictures. `quality` is 0 to 100.
   */
  resize(
    uri: string,
    options: { maxSide: number; format?: PictureFormat; quality?: number; enlarge?: boolean },
  ): Promise<PictureSize & { uri: string }>;
  /** Scales a picture to exactly this size. */
  resizeTo(
    uri: string,
    options: PictureSize & { format?: PictureFormat; quality?: number },
  ): Promise<PictureSize & { uri: string }>;
  crop(
    uri: string,
    area: PictureSize & { x: number; y: number },
    options?: { format?: PictureFormat; quality?: number; scaleTo?: PictureSize },
  ): Promise<PictureSize & { uri: string }>;
  /** Returns the EXIF fields by their names, or an empty object if the picture has none. */
  exif(uri: string): Promise<Record<string, unknown>>;
  /** Returns the first bytes of the picture's file, for the functions of `pictureBytes.ts`. */
  readStart(uri: string): Promise<Uint8Array>;
  /** Returns the path of the local copy of a remote picture, or null if it hasn't been downloaded yet. */
  cachedPath(url: string): Promise<string | null>;
  /** Returns the path of the local copy of a remote picture, and downloads it if necessary. */
  cache(url: string): Promise<string>;
  /**
   * Finds the intermediate pictures that earlier runs of the app left behind. Call this before the current run creates
   * any.
   */
  findLeft(): void;
  /**
   * Deletes the pictures that `findLeft` has found, except those that a draft, the album or another stored record
   * refers to.
   */
  clearLeft(): Promise<void>;
  /** Returns the size of all local copies of remote pictures and of what earlier runs left behind, in bytes. */
  cacheSize(): Promise<number>;
  /**
   * Deletes all local copies of remote pictures and what earlier runs left behind, except files that a stored record
   * refers to.
   */
  clearCache(): Promise<void>;
}

export interface SoundOptions {
  /** Whether the sound restarts at its end. */
  loop?: boolean;
  /** Whether the sound plays together with a video that has sound of its own. */
  isWithVideo?: boolean;
  /**
   * Called when the sound stops by itself: it has ended, another sound has started, or it can't be played. In the last
   * case, for example because its file was deleted, `hasFailed` is true.
   */
  onStop?: (hasFailed: boolean) => void;
}

export interface Sound {
  /** Plays the sound from where it was paused, or from the beginning after its end. */
  play(): void;
  pause(): void;
  /** Stops the sound and releases its player. The sound can't be used afterwards. */
  release(): void;
}

/**
 * `audio`: music and other sounds without video, by file or web address. Only one sound plays at a time: a new one
 * stops the previous one. Browsers may delay the first sound until the user taps or types.
 */
export interface AudioControl {
  open(uri: string, options?: SoundOptions): Sound;
}

export interface AlbumAsset {
  /** The id of the asset in the album. */
  id: string;
  uri: string;
  filename: string;
  width: number;
  height: number;
  fileSize: number;
  type: 'photo' | 'video';
  /** The duration of a video in seconds; 0 for a photo. */
  playableDuration: number;
  /** When the asset was created, in Unix seconds. */
  timestamp: number;
  /** The address of a picture to show in grids. It is a small one if the device provides it. */
  thumb: string;
  location?: { latitude: number; longitude: number };
}

export type AlbumType = 'Photos' | 'Videos' | 'All';

/**
 * `album`: the phone's photo library, newest first. In browsers an album of the app's own, which also contains sample
 * pictures.
 */
export interface Album {
  /** Returns all albums, also those without assets. */
  albums(): Promise<{ id: string; title: string }[]>;
  /**
   * Returns the number of assets in an album, or by default of all assets, whether or not they belong to an album. This
   * takes a while on phones with many assets.
   */
  count(type: AlbumType, albumId?: string): Promise<number>;
  /** Returns a page of assets. `after` is the cursor that came with the previous page. */
  assets(options: {
    type: AlbumType;
    albumId?: string;
    first: number;
    after?: string;
  }): Promise<{ assets: AlbumAsset[]; cursor: string | null }>;
  /** Saves a file in the album "Quillet". Browsers also download it. */
  save(path: string, type?: 'photo' | 'video'): Promise<AlbumAsset>;
  /**
   * Lets the user add pictures from the device to the browser's album, or give the app access to more photos of the
   * phone. `areStill` replaces animations by their first frame. `failure` is the error of the first file that couldn't
   * be added.
   */
  add(type: AlbumType, options?: { areStill?: boolean }): Promise<{ added: AlbumAsset[]; failure?: unknown }>;
  /**
   * Whether `add` can be used. In browsers it always can. On phones it can if the user shares only some photos, which
   * is known after the first call of `assets`.
   */
  readonly canAdd: boolean;
  /** Where users find the pictures that `save` has saved, as Chinese text for messages. */
  readonly savedTo: string;
  /** Calls the listener when photos were added or deleted outside the app. */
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

/** `picker`: the system's camera and photo picker. They resolve with null if the user cancels. */
export interface Picker {
  camera(options?: { mediaType?: 'photo' | 'video' }): Promise<PickedPicture | null>;
  library(options?: { mediaType?: 'photo' | 'video' }): Promise<PickedPicture | null>;
  /**
   * Calls `save` with the photo that the user took while the system closed the app behind the camera, if there is one.
   * If `save` resolves with false, it is called again with this photo at the next start.
   */
  rescue(save: (photo: string) => Promise<boolean>): Promise<void>;
}

/** `capture`: saves a rendered view as a picture file. */
export interface Capture {
  /**
   * How long to wait after a change before a view can be captured, in milliseconds. Phones don't report when they have
   * drawn a view. Browsers need no delay.
   */
  readonly drawingTime: number;
  /** How long a view must stay unchanged before `prepare` is called, in milliseconds. */
  readonly rest: number;
  /**
   * Makes a picture of a view in advance, between the frames of the page, as long as `isWanted` returns true. `view`
   * returns this picture if the view still looks the same.
   */
  prepare(
    view: unknown,
    options: PictureSize & { format: PictureFormat; quality: number },
    isWanted?: () => boolean,
  ): Promise<void>;
  /**
   * Waits until the pictures and fonts in the view have loaded, then makes a file of `width` × `height` pixels, or of
   * as many as the browser can draw. By default, this is the size of the view times the pixel ratio, which counts as at
   * least 2 in browsers. `quality` is 0 to 1 and only applies to JPEG.
   */
  view(
    view: unknown,
    options?: Partial<PictureSize> & { format?: PictureFormat; quality?: number },
  ): Promise<PictureSize & { uri: string }>;
}

/** `fontLoader`: loads fonts while the app is running. */
export interface FontLoader {
  /**
   * Registers a font file under a name, and returns the font family to use in styles. If the name is already
   * registered, its existing font family is returned.
   */
  register(name: string, path: string, type: 'ttf' | 'otf'): Promise<string>;
}

// ---------------------------------------------------------------- other companies' apps

/**
 * Where a message can be shared: a WeChat chat, WeChat Moments (朋友圈), Weibo, a QQ chat, or QZone, the user's page on
 * QQ.
 */
export type ShareTarget = 'wechat' | 'circle' | 'weibo' | 'qq' | 'qzone';

export interface ShareMessage {
  /** Whether the message is a card that opens a web page, or a picture, given by its file or web address. */
  type: 'news' | 'imageFile' | 'imageUrl';
  title: string;
  description: string;
  /**
   * The addresses of pictures. On Android, files need `content:` addresses, because other apps can't open their paths.
   */
  thumbImage: string;
  imageUrl: string;
  /** The address of the web page that a card opens. */
  webpageUrl?: string;
  /**
   * For large pictures, both from 0 to 1: the quality that WeChat should keep, and the factor by which QQ should scale
   * them.
   */
  quality?: number;
  scale?: number;
}

/** `otherApps`: tells which apps of other companies are installed. */
export interface OtherApps {
  isInstalled(app: 'wechat' | 'qq'): Promise<boolean>;
}

/** `sharing`: shares messages through the apps of other companies. */
export interface Sharing {
  /** Resolves with true if the message was sent, and with false if the user cancelled. */
  send(target: ShareTarget, message: ShareMessage): Promise<boolean>;
}

/**
 * `outsideSignIn`: returns the user's account at another company. Rejects if the user declines or the company's service
 * fails.
 */
export type OutsideSignIn = (company: ThirdPartyProfile['openid_type']) => Promise<ThirdPartyProfile>;

/** The data of an order that WeChat Pay requires. */
export interface WeChatOrder {
  partnerId: string;
  prepayId: string;
  nonceStr: string;
  timeStamp: string;
  package: string;
  sign: string;
}

/**
 * The result of a payment according to the payment SDK. "pending" means that the money is being transferred or that the
 * result isn't known yet.
 */
export type PaymentEnd = 'paid' | 'pending' | 'failed' | 'cancelled';

/**
 * `payments`: pays an order. Rejects if the payment SDK fails. Only the server knows then whether the order was paid.
 */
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

/** `positioning`: the geographical position of the device. */
export interface Positioning {
  current(options: { timeout: number }): Promise<Position>;
}

// ---------------------------------------------------------------- the app's own native modules

/**
 * `nativeTools`: the app's own native module. Operations that a device doesn't support are undefined, so callers check
 * for them. Operations that would need a service of another company never pretend to have reached it: they are recorded
 * in `nativeLog` (`nativeLog.ts`), where tests and developers can read them.
 */
export interface NativeTools {
  isNotch?: boolean;
  /** Whether the app runs a downloaded script bundle instead of the one that it was installed with. */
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

/** A native module that sends events of its own. */
export interface NativeEvents {
  addListener(event: string, listener: (payload: any) => void): Unsubscribe;
}
