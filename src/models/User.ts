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
import { Works } from './Works';
import { worksCache } from './worksCache';

/** A place with its names; `geolocation` is empty while the phone was never located. */
export interface KnownPlace extends Partial<LocationRecord> {
  geolocation?: GeoPoint | { latitude?: undefined };
}

/** What `checkLogin` and `saveToken` take over from the login record, present there or not. */
// prettier-ignore
const profileFields = [
  'username', 'avatar', 'logo', 'logos', 'qr', 'qrs', 'availablePhotoCounts', 'chatId', 'cover', 'blacklists', 'sex',
  'isDonor', 'introduction', 'isV', 'isOperationAccount', 'knowsPublications', 'allowMaxVideoSize',
] as const;

/** Tokens of sign-ins that are over. An answer that still brings one comes too late. */
const endedTokens = new Set<string>();

/** One at a time, in all tabs: while a new password is on its way, nobody knows whether the sign-in has ended. */
const aroundPassword = <Result>(step: () => Promise<Result>) =>
  inTurn('new password', () => tabs.exclusively('new password', step));

/** The older kind of request, also without a notice. */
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
  /** Set at start-up, when the server has something to promote. */
  promotion?: ServerConfig['promotion'];
  /** As the markup template editor saw it last. */
  weather?: unknown;
}

/**
 * A person. The global `User` is the one who uses the app: signed out at first, signed in by a stored
 * record or a sign-in. After a sign-out it keeps id and name, so ask for `isLogin` first.
 */
export class User extends modelOf<UserFields>() {
  isLogin = false;
  /** The server has ended the sign-in, and the user is about to be told. */
  isEnding = false;
  token: string | null = null;
  location: KnownPlace = { geolocation: {}, country: '', city: '', district: '' };
  enableWechat = true;
  enableTips = true;
  enableDonate = true;
  availablePhotoCounts = { views: 10, usable: 3 };
  /** Seconds. */
  allowMaxVideoLength = 60;
  /** The same as `user_id`. */
  userid: number;

  /** Counts sign-ins and sign-outs, so that a slow read of the stored record can't undo one. */
  private changes = 0;

  constructor(record?: Partial<UserRecord>) {
    super(record);
    this.userid = this.user_id = idOf(record ?? {});
    this.chatId = record?.chatId;
  }

  /** Signs in whoever is stored; rejects with "Not Login" when nobody is. */
  async checkLogin(): Promise<LoginRecord> {
    const { changes } = this;
    const record = await loginStore.read();
    if (changes !== this.changes) return this.checkLogin();
    if (!record) throw new Error('Not Login');
    this.takeOver(record);
    return record;
  }

  /** Who has come in place of the signed-in user in another tab: null for nobody, undefined when all is as it was. */
  async getSuccessor(): Promise<LoginRecord | null | undefined> {
    const { changes } = this;
    const successor = await loginStore.readSuccessor(this.userid);
    return changes === this.changes ? successor : undefined;
  }

  /** The new password ends the sign-ins of other devices; this one gets a new token. */
  changePassword(passwords: { oldPassword: string; newPassword: string }): Promise<void> {
    return aroundPassword(async () => {
      const { token } = this;
      const { user } = await ask(API.changePassword, passwords).catch(async (failure) => {
        if (isAnswered(failure)) throw failure;
        // It may have changed already, and the answer was lost. Then only the new one leads back in.
        const known: (LoginRecord & { mobile?: string | null }) | null = await loginStore.read().catch(() => null);
        const data = { mobile: known?.mobile ?? '', password: passwords.newPassword };
        const answer = await ask(API.login, data).catch(() => undefined);
        if (!answer?.user) throw failure;
        return { user: answer.user };
      });
      // Whoever has signed out meanwhile doesn't come back.
      if (this.token === token) this.saveToken(user);
      // Other tabs look for it in the store.
      await loginStore.read().catch(() => undefined);
    });
  }

  /** Takes over the token that came with a new password, be it in another tab. */
  async renewToken(): Promise<void> {
    const record = await aroundPassword(loginStore.read);
    if (record && this.isLogin && record.token !== this.token) this.saveToken(record);
  }

  /**
   * Keeps the record as the signed-in user's: after a sign-in ("login"), or when the server answers a
   * changed one. Answers false, and changes nothing, when that answer belongs to a sign-in that is over.
   */
  saveToken(record: LoginRecord, mode?: 'login'): boolean {
    const isLate = endedTokens.has(record.token) || (this.isLogin && idOf(record) !== this.userid);
    if (isLate && mode !== 'login') return false;

    this.changes++;
    if (record.token && record.token !== this.token) this.endToken();
    endedTokens.delete(record.token);
    const isSameSignIn = this.isLogin && mode !== 'login';
    (isSameSignIn ? loginStore.refresh(record) : loginStore.write(record)).catch(() => undefined);
    this.takeOver(record);
    this.alertConfig = record.alertConfig;
    if (mode === 'login') this.startSession(record);
    return true;
  }

  /**
   * "refused": the server has ended the sign-in. What the user has written and not sent waits for the next one then.
   * "followed": another tab was first, and knew whether it has to wait.
   */
  logout(reason?: 'refused' | 'followed'): void {
    // Without a network the token ends by itself, once nobody has used it for long.
    if (this.token) ask(API.logout).catch(() => undefined);
    this.changes++;
    this.endToken();
    loginStore.clear(this.userid).catch(() => undefined);
    if (reason === 'refused') unsentTexts.claim().catch(() => undefined);
    if (reason === 'followed') unsentTexts.leave();
    if (!reason) {
      unsentMessages.forget(this.chatId ?? '').catch(() => undefined);
      unsentTexts.forget().catch(() => undefined);
      forgetUnanswered().catch(() => undefined);
    }
    this.isLogin = false;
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

  /** Blocks somebody, or ends that. The whole list needn't come with the answer. */
  async block(userId: number, isOn = true): Promise<void> {
    const url = isOn ? API.addToBlacklist : API.removeFromBlacklist;
    const { blacklists } = await post({ url, data: { black_user_id: userId } });
    const others = (this.blacklists ?? []).filter((id) => id !== userId);
    this.setBlacklists(blacklists ?? (isOn ? [...others, userId] : others));
  }

  /** After a block or its end: conversations come and go with it, and what is unread in them. Lists lose the works. */
  setBlacklists(blacklists: number[]): void {
    const before = this.blacklists ?? [];
    const blocked = blacklists.filter((userId) => !before.includes(userId));
    this.blacklists = blacklists;
    for (const id of worksCache.idsBy(blocked)) EventEmitter.emit('works-deleted', { id });
    if (blocked.length > 0) EventEmitter.emit('user-blocked');
    if (blacklists.length < before.length) EventEmitter.emit('user-unblocked');
    EventEmitter.emit('conversations-update');
  }

  /** The signed-in user's record from the server. Rejects when that user has left meanwhile. */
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

  /** The owner of a name card. */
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

  /** Friends after the one with this id. */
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

  /** A page of somebody's home: the works, and what else the server tells of that person. */
  async home(query: { page: number; user_id: number; listType?: number | string; worksType?: string }) {
    const { page, user_id, listType, worksType } = query;
    const reply = await ask(API.userHome, { page, user_id, type: listType, worksType });
    return { ...reply, works: Works.listOf(reply.works) };
  }

  /** Whether the receiver of a message blocks this user. */
  checkBlacklist(data: { toUserId: number; content: string }) {
    return ask(API.users.checkBlacklist, data);
  }

  getProfile() {
    return ask(API.profile);
  }

  /** The id on this user's name card, which does not show the plain one. */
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
    if (!this.isLogin || userId !== this.userid) forgetViewer();
    this.isLogin = true;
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

  /** The last person's chat closes before the new one's opens. */
  private startSession(record: LoginRecord): void {
    globalThis.IMClient?.logout();
    globalThis.IMClient = new IMClient();
    globalThis.IMClient.login({ chatId: this.chatId }).catch(() => undefined);
    EventEmitter.emit('user-login', record);
  }
}

/** What the caches know of one person is not for the next. */
function forgetViewer(): void {
  followCache.clear();
  worksCache.forgetViewer();
}

function starIcon(stars: number): string {
  const level = [108, 38, 1].findIndex((least) => stars >= least);
  return level < 0 ? '' : `${deployment.get('starIcons')}/l${3 - level}-big.png`;
}
