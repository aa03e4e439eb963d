import type { ServerConfig } from '@/api/application';
import type { LoginRecord, UserRecord } from '@/api/people';
import type { GeoPoint, LocationRecord } from '@/api/places';
import { deployment } from '@/platform/deployment';
import { inTurn } from '@/platform/promises';
import { tabs } from '@/platform/tabs';
import { IMClient } from '@/services/chat/IMClient';
import { unsentMessages } from '@/services/chat/unsentMessages';
import { API } from '@/services/endpoints';
import { isAnswered } from '@/services/openReply';
import { rememberSender } from '@/services/sender';
import { forgetUnanswered } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';
import { unsentTexts } from '@/services/unsentTexts';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { ask } from './ask';
import { followCache } from './followCache';
import { idOf, loginStore } from './loginStore';
import { modelOf } from './Model';
import { makeNameCardId } from './nameCardId';
import { ownChanges } from './ownChanges';
import { Works } from './Works';
import { worksCache } from './worksCache';

/** A place with its names. `geolocation` is empty until the device has been located for the first time. */
export interface KnownPlace extends Partial<LocationRecord> {
  geolocation?: GeoPoint | { latitude?: undefined };
}

/** The fields that `checkLogin` and `saveToken` copy from the login record, even if they are undefined there. */
// prettier-ignore
const profileFields = [
  'username', 'avatar', 'logo', 'logos', 'qr', 'qrs', 'availablePhotoCounts', 'chatId', 'cover', 'blacklists', 'sex',
  'isDonor', 'introduction', 'isV', 'isOperationAccount', 'knowsPublications', 'allowMaxVideoSize',
] as const;

/** The tokens of ended sessions. Responses that still contain one of them are outdated. */
const endedTokens = new Set<string>();

/**
 * Runs one step at a time in all browser tabs, because during a change of password no tab knows whether the current
 * token is still valid.
 */
const aroundPassword = <Result>(step: () => Promise<Result>) =>
  inTurn('new password', () => tabs.exclusively('new password', step));

/** The older request function, without an alert on errors. */
const askOldWay = (url: string, data?: object) =>
  new Promise<any>((success, error) => Tools.post({ url, data, alertOnError: false, success, error }));

async function listUsers(url: string, data: object, list: string): Promise<User[]> {
  const reply = await post({ url, data });
  return (reply[list] ?? []).map((record: UserRecord) => {
    if (record.hasFollowed !== undefined) followCache.set(record, record.hasFollowed);
    return new User(record);
  });
}

interface UserFields
  extends
    Omit<UserRecord, 'userid'>,
    Pick<LoginRecord, 'logo' | 'logos' | 'qr' | 'qrs' | 'knowsPublications' | 'allowMaxVideoSize'> {
  blacklists?: number[];
  alertConfig?: LoginRecord['alertConfig'];
  /** The promotion that the server offers. Undefined if there is none. */
  promotion?: ServerConfig['promotion'];
  /** The weather that the markup editor loaded last. */
  weather?: unknown;
}

/**
 * A user. The global `User` is the user of this app: signed out at first, then signed in with a stored record or by
 * signing in. After signing out it keeps its id and name, so check `isLogin` first.
 */
export class User extends modelOf<UserFields>() {
  isLogin = false;
  /** True after the server has ended the session, until the user has been notified. */
  isEnding = false;
  token: string | null = null;
  location: KnownPlace = { geolocation: {}, country: '', city: '', district: '' };
  enableWechat = true;
  enableTips = true;
  enableDonate = true;
  availablePhotoCounts = { views: 10, usable: 3 };
  /** The maximum length of a video that the user may publish, in seconds. */
  allowMaxVideoLength = 60;
  /** The id of the user, the same as `user_id`. */
  userid: number;

  /** The latest record of the signed-in user. Undefined if nobody is signed in. */
  private record?: LoginRecord;

  /** Incremented when somebody signs in or out, so that a slow read of the stored record can't undo it. */
  private changes = 0;

  constructor(record?: Partial<UserRecord>) {
    super(record);
    this.userid = this.user_id = idOf(record ?? {});
    this.chatId = record?.chatId;
  }

  /** Signs in the stored user. Rejects with "Not Login" if there is none. */
  async checkLogin(): Promise<LoginRecord> {
    const { changes } = this;
    const record = await loginStore.read();
    if (changes !== this.changes) return this.checkLogin();
    if (!record) throw new Error('Not Login');
    this.takeOver(record);
    return record;
  }

  /**
   * Returns the user who has signed in in another browser tab since this tab read the stored record: null if that tab
   * signed out, undefined if nothing has changed.
   */
  async getSuccessor(): Promise<LoginRecord | null | undefined> {
    const { changes } = this;
    const successor = await loginStore.readSuccessor(this.userid);
    return changes === this.changes ? successor : undefined;
  }

  /** The new password ends the sessions on other devices; this device gets a new token. */
  changePassword(passwords: { oldPassword: string; newPassword: string }): Promise<void> {
    return aroundPassword(async () => {
      const { token } = this;
      const { user } = await ask(API.changePassword, passwords).catch(async (failure) => {
        if (isAnswered(failure)) throw failure;
        // The password may have been changed although the response was lost. In that case only the new password works.
        const known: (LoginRecord & { mobile?: string | null }) | null = await loginStore.read().catch(() => null);
        const data = { mobile: known?.mobile ?? '', password: passwords.newPassword };
        const answer = await ask(API.login, data).catch(() => undefined);
        if (!answer?.user) throw failure;
        return { user: answer.user };
      });
      // If the user has signed out meanwhile, the response must not sign them in again.
      if (this.token === token) this.saveToken(user);
      // Waits until the new token is stored, because other browser tabs read it from there.
      await loginStore.read().catch(() => undefined);
    });
  }

  /** Uses the token that came with a new password, also if it was changed in another browser tab. */
  async renewToken(): Promise<void> {
    const record = await aroundPassword(loginStore.read);
    if (record && this.isLogin && record.token !== this.token) this.saveToken(record);
  }

  /**
   * Stores the record of the signed-in user, after signing in ("login") or when the server responds with a changed one.
   * Returns false and changes nothing if the response belongs to a session that has ended.
   */
  saveToken(record: LoginRecord, mode?: 'login'): boolean {
    const isAnotherUser = this.isLogin && idOf(record) !== this.userid;
    if (mode !== 'login' && (isAnotherUser || endedTokens.has(record.token))) return false;
    // Another browser tab has signed out and signed in somebody else. Views must forget the notices of the previous user.
    if (isAnotherUser) EventEmitter.emit('user-logout');

    this.changes++;
    if (record.token && record.token !== this.token) this.endToken();
    endedTokens.delete(record.token);
    const isSameSignIn = this.isLogin && mode !== 'login';
    // A late response doesn't contain whom the user has blocked or unblocked since the request.
    if (isSameSignIn && ownChanges.get('blacklists')) record = { ...record, blacklists: this.blacklists };
    (isSameSignIn ? loginStore.refresh(record) : loginStore.write(record)).catch(() => undefined);
    this.takeOver(record);
    this.alertConfig = record.alertConfig;
    if (mode === 'login') this.startSession(record);
    return true;
  }

  /** Changes single fields of the signed-in user's record, and stores it for the next start. */
  change(fields: Partial<LoginRecord>): void {
    if (this.record) this.saveToken({ ...this.record, ...fields });
  }

  /**
   * Signs out. `reason` is "refused" if the server has ended the session: the user's unsent text is then kept until
   * they sign in again. It is "followed" if another browser tab signed out first and has already decided about the
   * unsent text.
   */
  logout(reason?: 'refused' | 'followed'): void {
    // Without a network the token stays valid until it expires.
    if (this.token) ask(API.logout).catch(() => undefined);
    this.changes++;
    this.endToken();
    loginStore.clear(this.userid, this.token).catch(() => undefined);
    if (reason === 'refused') unsentTexts.claim().catch(() => undefined);
    if (reason === 'followed') unsentTexts.leave();
    if (!reason) {
      unsentMessages.forget(this.chatId ?? '').catch(() => undefined);
      unsentTexts.forget().catch(() => undefined);
      forgetUnanswered().catch(() => undefined);
    }
    this.isLogin = false;
    this.record = undefined;
    this.token = null;
    this.logo = null;
    this.qr = null;
    this.availablePhotoCounts = { views: 10, usable: 3 };
    this.alertConfig = null;
    this.blacklists = [];
    this.sex = null;
    this.isDonor = false;
    this.avatar = '';
    this.isOperationAccount = false;
    AppStore.dispatch(StoreActions.userActions.logout());
    forgetViewer();
    globalThis.IMClient?.logout();
    EventEmitter.emit('user-logout');
  }

  /**
   * Blocks or unblocks a user. Some servers don't return the new list of blocked users. Then it is calculated here.
   */
  async block(userId: number, isOn = true): Promise<void> {
    const url = isOn ? API.addToBlacklist : API.removeFromBlacklist;
    const checkSender = rememberSender();
    const { blacklists } = await post({ url, data: { black_user_id: userId } });
    // Somebody else, who has a list of their own, may have signed in before the response.
    checkSender();
    const others = (this.blacklists ?? []).filter((id) => id !== userId);
    this.setBlacklists(blacklists ?? (isOn ? [...others, userId] : others));
  }

  /**
   * Stores the ids of the blocked users. Also updates the conversations, the number of unread messages, and lists that
   * contain works of the blocked users.
   */
  setBlacklists(blacklists: number[]): void {
    const before = this.blacklists ?? [];
    const blocked = blacklists.filter((userId) => !before.includes(userId));
    this.blacklists = blacklists;
    ownChanges.note('blacklists', true);
    this.change({ blacklists });
    hideWorksBy(blocked, this.userid);
    if (blocked.length > 0) EventEmitter.emit('user-blocked');
    if (blacklists.length < before.length) EventEmitter.emit('user-unblocked');
    EventEmitter.emit('conversations-update');
  }

  /** Requests the signed-in user's record. Rejects if they have signed out meanwhile. */
  async getUserInfo(data?: object): Promise<LoginRecord> {
    const { token } = this;
    const { user } = await askOldWay(API.getUserInfo, data).finally(() => {
      if (this.token !== token) throw new Error('Not Login');
    });
    this.saveToken(user);
    return user;
  }

  async getUser({ user_id }: Pick<UserRecord, 'user_id'>): Promise<UserRecord> {
    return (await askOldWay(API.users.info, { user_id })).user;
  }

  /** Requests the owner of a name card. */
  async getUserByEncryptId(data: { encryptId: string }): Promise<UserRecord> {
    return (await askOldWay(API.users.info, data)).user;
  }

  getChatId() {
    return this.chatId;
  }

  getFollows(data: { page: number; user_id?: number; keywords?: string }) {
    return listUsers(API.users.getFollows, data, 'follows');
  }

  getFolloweds(data: { page: number; user_id?: number }) {
    return listUsers(API.users.getFolloweds, data, 'followeds');
  }

  /** Requests the friends after the one with this id. */
  getFriends(data: { lastId?: number }) {
    return listUsers(API.users.getFriends, data, 'friends');
  }

  searchUser(data: { keywords?: string; filter?: string; page: number; geolocation?: Partial<GeoPoint> }) {
    return listUsers(API.users.search, data, 'users');
  }

  searchByMobiles(data: { mobiles: string[] }) {
    return listUsers(API.users.searchByMobiles, data, 'users');
  }

  getRecommendUser(data: { nums: number }) {
    return listUsers(API.users.recommend, data, 'users');
  }

  /** Requests one page of a user's works, with the other data for their home page. */
  async home(query: { page: number; user_id: number; listType?: number | string; worksType?: string }) {
    const { page, user_id, listType, worksType } = query;
    const reply = await ask(API.userHome, { page, user_id, type: listType, worksType });
    return { ...reply, works: Works.listOf(reply.works) };
  }

  /** Requests whether the receiver of a message has blocked this user. */
  checkBlacklist(data: { toUserId: number; content: string }) {
    return ask(API.users.checkBlacklist, data);
  }

  getProfile() {
    return ask(API.profile);
  }

  /** The encrypted user id for this user's name card. */
  getEncryptUserId(): string {
    const letters = { digits: deployment.get('nameCardDigits'), fillers: deployment.get('nameCardFillers') };
    return makeNameCardId(this.userid, letters);
  }

  async getStars({ user_id }: Pick<UserRecord, 'user_id'>): Promise<{ stars: number; starIcon: string }> {
    const { data: stars } = await ask(API.userStars, { user_id });
    return { stars, starIcon: starIcon(stars) };
  }

  static setFollowUsers = followCache.set;
  static getFollowUser = followCache.get;
  static updateRedux = followCache.signal;

  private takeOver(record: LoginRecord): void {
    const userId = idOf(record);
    if (!this.isLogin || userId !== this.userid) {
      forgetViewer();
      hideWorksBy(record.blacklists ?? [], userId);
    }
    this.isLogin = true;
    this.record = record;
    this.token = record.token;
    this.userid = this.user_id = userId;
    Object.assign(this, Object.fromEntries(profileFields.map((field) => [field, record[field]])));
    this.allowMaxVideoLength = record.allowMaxVideoLength || 60;
    worksCache.renewAuthor({ ...record, user_id: userId });
    AppStore.dispatch(StoreActions.userActions.setUser({ user: record, isLogin: true }));
  }

  private endToken(): void {
    if (this.token) endedTokens.add(this.token);
  }

  /** Closes the previous user's chat connection before it opens the new one. */
  private startSession(record: LoginRecord): void {
    globalThis.IMClient?.logout();
    globalThis.IMClient = new IMClient();
    globalThis.IMClient.login({ chatId: this.chatId }).catch(() => undefined);
    EventEmitter.emit('user-login', record);
  }
}

/** Clears what the caches contain about the signed-in user, before another one signs in. */
function forgetViewer(): void {
  followCache.clear();
  worksCache.forgetViewer();
}

/** Lists lose the works of people whom the user blocks, and reposts of these works by others. */
function hideWorksBy(authors: number[], viewerId: number): void {
  for (const id of worksCache.idsHidden(authors, viewerId)) EventEmitter.emit('works-deleted', { id });
}

function starIcon(stars: number): string {
  const level = [108, 38, 1].findIndex((least) => stars >= least);
  return level < 0 ? '' : `${deployment.get('starIcons')}/l${3 - level}-big.png`;
}
