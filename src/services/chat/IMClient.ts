import { HttpError } from '@/platform/failures';

import { Constants } from '../Constants';
import { API } from '../endpoints';
import { NavigationStack } from '../navigation/NavigationStack';
import { Navigator } from '../navigation/Navigator';
import { hideToast, showBanner, type ToastHandle } from '../toasts';
import { ChatConversation, ownMark, partnerOf } from './ChatConversation';
import { Connection, Refused } from './connection';
import { userIdOf } from './protocol';
import { ServiceClient, type ChatMessage, type RealtimeConversation } from './realtime';

/**
 * The maximum number of conversations that the list shows. They are selected from a larger number of recent ones,
 * because blocked and removed conversations are left out.
 */
const LISTED = 50;
const ASKED_FOR = 100;

/** Senders of notices that also arrive through the push socket. The chat shows no banners for them. */
const noticeSenders = new Set([
  'works-comment',
  'works-like',
  'new-works-v2',
  'works-delete',
  'mood-wall-like',
  'mood-wall-comment',
  'user-follows',
  'user-unfollows',
  'system',
  'mention',
]);

/** The chat of the signed-in user. Each sign-in creates a new instance, which replaces the global `IMClient`. */
export class IMClient {
  currentChatId: string | null = null;
  realtime: Connection | null = null;
  /** The client of the chat service. Null until the first successful login. */
  IMClient: ServiceClient | null = null;
  private conversations = new WeakMap<RealtimeConversation, ChatConversation>();
  connected = false;
  /** True if the service has refused access to the chat, for example because it has no chat. */
  isRefused = false;
  /** The banner of the newest message. */
  toast: ToastHandle | null = null;
  /** If true, messages are sent and received, but no banners are shown and no events are emitted. */
  readonly silentMode: boolean;
  private listTimer?: ReturnType<typeof setTimeout>;

  constructor({ silentMode = false }: { silentMode?: boolean } = {}) {
    this.silentMode = silentMode;
  }

  /** Opens screens above the one that is visible. */
  get navigator(): Navigator {
    return new Navigator();
  }

  /**
   * Connects to the chat. Rejects if the first attempt fails, but the connection keeps retrying until `logout` is
   * called.
   */
  async login({ chatId }: { chatId?: string | null }): Promise<'OK'> {
    this.logout();
    this.currentChatId = chatId ?? null;
    if (!chatId) throw new Error('ChatID error');

    const realtime: Connection = new Connection({
      server: Constants.chatHost,
      getTicket: () =>
        post({ url: API.chatTicket, data: { chatId }, alertOnError: false }).then(
          ({ ticket }) => ticket,
          (failure) => {
            if (failure instanceof HttpError) throw failure;
            this.tellRefused();
            throw new Refused(failure?.message);
          },
        ),
      onNews: (news) => client.receive(news),
      onConnected: (connected) => {
        const isNews = connected && !this.connected;
        this.connected = connected;
        if (!isNews) return;
        this.isRefused = false;
        this.IMClient = client;
        clearTimeout(this.listTimer);
        // The list of conversations also reloads after an interruption, during which many messages may have arrived.
        if (!this.silentMode) this.listTimer = setTimeout(() => EventEmitter.emit('conversations-update'), 1000);
      },
    });
    const client = new ServiceClient(realtime, chatId, {
      onMessage: (message, conversation) => this.showToast(message, conversation),
      onUnread: (conversations) => {
        if (!this.silentMode) EventEmitter.emit('unread-messages-count-update', conversations);
      },
    });
    this.realtime = realtime;
    await realtime.connect();
    return 'OK';
  }

  /** Called when the app returns to the foreground, to check the connection. */
  resume(): void {
    this.realtime?.resume();
  }

  logout(): void {
    clearTimeout(this.listTimer);
    this.realtime?.close();
    this.realtime = null;
    this.connected = false;
    this.hideBanner();
  }

  /** Returns the conversation with the user who has this chat id. Creates the conversation if it doesn't exist. */
  async createConversation(chatId: string): Promise<ChatConversation> {
    return this.wrap(await this.getClient().createConversation(chatId, '对话'));
  }

  /**
   * Returns the conversations, the most recent first. Leaves out those with blocked users and those that the user has
   * removed.
   */
  async getConversations(): Promise<ChatConversation[]> {
    if (this.isRefused && !this.IMClient) return [];
    const blacklists = User.blacklists ?? [];
    const conversations = await this.getClient().queryConversations(ASKED_FOR);
    return conversations
      .filter((conversation) => !this.isBlacklist(conversation, blacklists) && !this.isRemoved(conversation))
      .slice(0, LISTED)
      .map((conversation) => this.wrap(conversation));
  }

  isBlacklist(conversation: Pick<RealtimeConversation, 'members'>, blacklists: number[]): boolean {
    return conversation.members.length > 1 && blacklists.includes(Number(userIdOf(partnerOf(conversation))));
  }

  /** Returns whether the user has removed the conversation from the list. A newer message brings it back. */
  isRemoved(conversation: RealtimeConversation): boolean {
    const removedAt = ownMark(conversation, 'qlRemoveAt');
    return !!removedAt && Number(conversation.lastMessageAt ?? 0) < removedAt;
  }

  /** Shows a banner for a received message, unless the user has disabled such notifications. */
  showToast(message: ChatMessage, conversation: RealtimeConversation): void {
    if (this.silentMode || conversation.muted || !User.alertConfig?.alert_conversation) return;
    if (noticeSenders.has(message.from)) return;
    if (User.blacklists?.includes(Number(userIdOf(message.from)))) return;
    this.doShowToast(message);
  }

  /** Shows the banner of a message, unless a messaging screen is visible. */
  doShowToast(message: ChatMessage): void {
    const { fromUser, attachment } = message.attributes;
    if (message.from === User.getChatId() || !fromUser?.username || !message.text) return;
    if (['chat', 'messagesIndex'].includes(globalThis.currentFocusComponent ?? '')) return;
    this.toast = showBanner({
      avatar: fromUser.avatar,
      title: fromUser.username,
      line: attachment?.type === 'image' ? '[图片]' : message.text,
      onPress: () => this.showConversation(message),
    });
  }

  showConversation({ from, attributes }: ChatMessage): void {
    const { username, avatar } = attributes.fromUser!;
    NavigationStack.navigator?.push('chat', {
      toUser: { chatId: from, user_id: Number(userIdOf(from)), username, avatar },
    });
  }

  disableAlert(): void {
    this.navigator.push('settingsNotification');
    setTimeout(() => this.hideBanner(), 500);
  }

  private tellRefused(): void {
    if (this.isRefused) return;
    this.isRefused = true;
    if (!this.silentMode) EventEmitter.emit('conversations-update');
  }

  private hideBanner(): void {
    if (this.toast) hideToast(this.toast);
  }

  private getClient(): ServiceClient {
    if (!this.IMClient) throw new Error('IMClient not initialized');
    if (!this.connected) throw new Error('Not Connected');
    return this.IMClient;
  }

  private wrap(conversation: RealtimeConversation): ChatConversation {
    const known = this.conversations.get(conversation) ?? new ChatConversation(conversation);
    this.conversations.set(conversation, known);
    return known;
  }
}
