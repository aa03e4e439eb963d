import type { LiveNotice, NoticeRecord } from '@/api/notices';
import { elapsed } from '@/platform/clock';

import { SIGNED_OUT, TICKET_REFUSED, userIdOf } from '../chat/protocol';
import { API } from '../endpoints';
import { Line } from '../Line';
import { NavigationStack } from '../navigation/NavigationStack';
import { tidyAnswer } from '../tidyAnswer';
import { hideToast, showBanner, type ToastHandle } from '../toasts';

const DISCOVERY_TRIES = 3;
const DISCOVERY_PAUSE = 2000;
const LONGEST_RECONNECT_PAUSE = 10_000;
const SIGN_IN_PAUSE = 1000;
const KEEP_ALIVE = 10_000;
/**
 * Milliseconds in the background after which the network may have dropped the connection. Android would only notice a
 * quarter of an hour later.
 */
const LONG_ABSENCE = 60_000;

/**
 * The events that a message about works may trigger. The service sends the name of an event of the app's event bus, so
 * all other names must be ignored.
 */
const worksEvents = ['works-like', 'works-comment', 'new-works-v2', 'works-delete'] as const;
const personalEvents = ['user-follows', 'mention', 'user-feedback', 'works-tip'];
/**
 * Notices about the mood wall and about texts for the weekly picture (一图一句): the banner's text if the notice has no
 * subject, and the user's setting that enables such banners.
 */
const communityEvents = {
  'mood-wall-like': { says: '对你的心情有同感', alert: 'alert_like' },
  'mood-wall-comment': { says: '评论了你的心情', alert: 'alert_comment' },
  'talk-comment': { says: '评论了你写的句子', alert: 'alert_comment' },
} as const;

interface Frame {
  eventType: string;
  eventPayload?: Partial<NoticeRecord>;
}

/** Keeps one WebSocket open, through which the signed-in user immediately receives notices. */
export class PushSocket {
  chatId = '';
  /** The URL of the push socket. Every reconnection tries it first. */
  wsEndPoint = '';
  isLogin = false;
  connected = false;
  getEndPointCount = 0;
  unmounted = false;
  toast: ToastHandle | null = null;
  /** Increases with every request for the socket's URL, so that outdated responses can be ignored. */
  private discovery = 0;
  private leftAt = Infinity;
  /**
   * Whether the socket was opened with a new URL. If the service refuses a new URL, the app waits before it requests
   * another.
   */
  private isFresh = false;
  private readonly line = new Line({
    onMessage: (text) => this.onFrame(text),
    onLost: (code) => this.onLost(code),
    onPing: () => this.keepAlive(),
    pingInterval: KEEP_ALIVE,
  });

  get socket(): WebSocket | null {
    return this.line.socket;
  }

  /**
   * Starts to follow sign-ins. `staffChatId` is the chat id of the staff account, which is connected as soon as the app
   * starts.
   */
  mount(staffChatId: string): void {
    EventEmitter.addListener('user-login', this.onUserLogin);
    EventEmitter.addListener('user-logout', this.logout);
    EventEmitter.addListener('on-app-state', this.onAppState);
    // `User.isLogin` is only reliable after the stored sign-in has been read.
    User.checkLogin()
      .then(() => {
        if (User.isLogin && String(User.user_id) === userIdOf(staffChatId)) this.login({ chatId: staffChatId });
      })
      .catch(() => undefined);
  }

  unmount(): void {
    EventEmitter.removeListener('user-login', this.onUserLogin);
    EventEmitter.removeListener('user-logout', this.logout);
    EventEmitter.removeListener('on-app-state', this.onAppState);
    this.unmounted = true;
    this.stop();
  }

  private readonly onUserLogin = (user: { chatId?: string } | 'register') => {
    const chatId = user === 'register' ? User.getChatId() : user.chatId;
    if (chatId) this.login({ chatId });
  };

  private readonly onAppState = (state: 'background' | 'active') => {
    if (this.connected && state === 'active' && elapsed() - this.leftAt > LONG_ABSENCE) this.connect();
    this.leftAt = state === 'background' ? elapsed() : Infinity;
  };

  login({ chatId }: { chatId: string }): void {
    this.stop();
    this.isLogin = true;
    this.chatId = chatId;
    this.getEndPoint();
  }

  readonly logout = (): void => {
    this.isLogin = false;
    this.getEndPointCount = 0;
    this.stop();
    // The next user must not see the previous user's banner.
    if (this.toast) hideToast(this.toast);
  };

  /** Closes the socket, and cancels everything that would open a new one. */
  private stop(): void {
    this.discovery += 1;
    this.connected = false;
    this.line.close();
  }

  /**
   * Requests the URL of the socket and opens it. If `isReconnect` is true, the user was connected before: the app then
   * retries without limit, and shows no alert when an attempt fails.
   */
  private async getEndPoint(isReconnect = false): Promise<void> {
    if (this.unmounted || this.getEndPointCount >= DISCOVERY_TRIES) return;
    const discovery = ++this.discovery;
    try {
      const data = { userId: userIdOf(this.chatId) };
      const { endPoint } = await post({ url: API.pushSocket, data, alertOnError: !isReconnect });
      if (discovery !== this.discovery) return;
      if (!endPoint) throw new Error('The response contains no URL');
      this.wsEndPoint = endPoint;
      this.connect(true);
    } catch {
      if (discovery !== this.discovery) return;
      if (isReconnect) return this.connectLater();
      this.line.retryIn(DISCOVERY_PAUSE, () => {
        this.getEndPointCount += 1;
        this.getEndPoint();
      });
    }
  }

  private connect(isFresh = false): void {
    if (!this.wsEndPoint) {
      this.getEndPointCount = 0;
      this.getEndPoint(true);
      return;
    }
    this.isFresh = isFresh;
    this.connected = false;
    this.line.open(this.wsEndPoint + this.chatId).onopen = () => {
      this.connected = true;
      EventEmitter.emit('news-missed');
    };
  }

  private onLost(code: number): void {
    this.connected = false;
    // The URL contains a ticket, which opens only one socket and only while the sign-in is valid.
    if (code === TICKET_REFUSED || code === SIGNED_OUT) this.wsEndPoint = '';
    // A ticket that has already been used is replaced without delay.
    if (code === TICKET_REFUSED && !this.isFresh) this.connect();
    // After a change of password, the app is about to sign in again.
    else if (code === SIGNED_OUT) this.line.retryIn(SIGN_IN_PAUSE, () => this.connect());
    else this.connectLater();
  }

  private connectLater(): void {
    this.line.retryIn(Math.floor(Math.random() * LONGEST_RECONNECT_PAUSE), () => this.connect());
  }

  /**
   * Sends a ping to keep the connection open. In browsers, sockets have no `ping` method; there the service's own pings
   * do this.
   */
  private keepAlive(): void {
    const { socket } = this;
    if (socket && 'ping' in socket && this.connected) socket.send(JSON.stringify({ eventType: 'ping' }));
  }

  private onFrame(text: string): void {
    const frame = readFrame(text);
    if (frame?.eventType === 'news-missed') EventEmitter.emit('news-missed');
    // The user has read notices on another device.
    if (frame?.eventType === 'notices-read') EventEmitter.emit('on-system-notification', true);
    if (!frame?.eventPayload?.message) return;
    const notice = frame.eventPayload as NoticeRecord;
    if (isWorksEvent(frame.eventType)) {
      const { type } = notice.message;
      if (isWorksEvent(type)) EventEmitter.emit(type, notice);
    } else if (personalEvents.includes(frame.eventType)) {
      this.onPersonalNotice(frame, notice, notice.message);
    } else if (isCommunityEvent(frame.eventType)) {
      this.onCommunityNotice(frame.eventType, notice, notice.message);
    }
  }

  private onCommunityNotice(event: keyof typeof communityEvents, notice: NoticeRecord, message: LiveNotice): void {
    const { mood, moodComment, talkComment } = message;
    if (mood) EventEmitter.emit('mood-wall-news', mood.id);
    if (talkComment) EventEmitter.emit('talk-comment', talkComment.textId);
    // The comment also appears in the list of notices, so the number of unread notices changes.
    if (talkComment || moodComment) EventEmitter.emit('on-system-notification', event);
    const { says, alert } = communityEvents[event];
    if (!User.alertConfig?.[alert]) return;
    this.toast = showBanner({
      avatar: notice.from?.avatar,
      title: `${notice.from?.username || '匿名用户'}${message.subject ?? says}`,
      line: message.text ?? '',
      onPress() {
        if (mood) NavigationStack.navigator?.push('moodWallDetail', { moodId: mood.id, commentId: moodComment?.id });
        if (talkComment) {
          const { textId, id } = talkComment;
          NavigationStack.navigator?.push('vellumoraComments', { worksId: textId, commentId: id });
        }
      },
    });
  }

  private onPersonalNotice({ eventType }: Frame, { from }: NoticeRecord, message: LiveNotice): void {
    const isTip = eventType === 'works-tip';
    if (isTip) EventEmitter.emit('works-tip', message.works?.id);
    if (!User.alertConfig) return;
    EventEmitter.emit('on-system-notification', eventType);
    const isMention = eventType === 'mention';
    const line = message.text || message.content;
    if (!(isMention ? User.alertConfig.alert_mention : User.alertConfig.alert_system)) return;
    if (!line || !from || from.chatId === User.getChatId()) return;
    this.toast = showBanner({
      avatar: from.avatar,
      title: message.subject ?? '',
      line,
      onPress() {
        if (isTip) return NavigationStack.navigator?.push('walletIndex');
        const filter = message.type === 'mention' ? 'mention' : 'system';
        NavigationStack.navigator?.push('messages', { filter });
      },
    });
  }
}

const isCommunityEvent = (name: string): name is keyof typeof communityEvents => Object.hasOwn(communityEvents, name);

const isWorksEvent = (name: string): name is (typeof worksEvents)[number] =>
  (worksEvents as readonly string[]).includes(name);

function readFrame(text: string): Frame | null {
  try {
    return tidyAnswer(JSON.parse(text));
  } catch {
    return null;
  }
}
