import { API } from '../endpoints';
import { userIdOf, type ChatMessageAttributes, type Marks } from './protocol';
import { newMessage, type ChatMessage, type HistoryOptions, type RealtimeConversation } from './realtime';

/** A screen or row that hears what arrives in a conversation. */
export interface MessageHandler {
  /** A conversation keeps one handler of a name. */
  componentName: string;
  onMessage: (message: ChatMessage) => void;
}

const isMark = (name: string): name is keyof Marks => ['qlPinned', 'qlClearAt', 'qlRemoveAt'].includes(name);

/** The other member's chat id, or an empty text when the user is alone in the conversation. */
export function partnerOf({ members }: { members: string[] }): string {
  return members.find((chatId) => chatId !== User.getChatId()) ?? '';
}

/** The signed-in user's entry of a mark. */
export function ownMark<Name extends keyof Marks>(conversation: RealtimeConversation, name: Name): Marks[Name] {
  return JSON.parse(conversation.attributes[name] ?? '{}')[User.user_id];
}

/** A private conversation, as the screens use it. */
export class ChatConversation {
  readonly id: string;
  conversation!: RealtimeConversation;
  /** Seconds; set where conversations are listed. */
  lastMessageAt?: number;
  messageHandlers: Record<string, MessageHandler[]> = {};

  constructor({ conversation }: { conversation: RealtimeConversation }) {
    this.id = conversation.id;
    this.follow(conversation);
  }

  /** After a new chat sign-in the same conversation comes as a new object; the handlers stay. */
  follow(conversation: RealtimeConversation): void {
    if (this.conversation === conversation) return;
    this.conversation = conversation;
    conversation.onMessage((message) => this.onMessage(message));
  }

  get muted(): boolean {
    return this.conversation.muted;
  }

  /** The other member's user id as text. */
  getUserId(): string {
    return userIdOf(partnerOf(this.conversation));
  }

  async getUserInfo() {
    const userId = this.getUserId();
    if (!userId) throw new Error('chat user id error');
    return post({ url: API.users.info, data: { user_id: userId }, alertOnError: false });
  }

  /** Messages before `startTime` (the newest without one) and after the user last cleared the history; oldest first. */
  queryMessages(options: HistoryOptions = {}): Promise<ChatMessage[]> {
    const clearedAt = ownMark(this.conversation, 'qlClearAt');
    return this.conversation.queryMessages({ ...options, endTime: clearedAt || options.endTime });
  }

  sendMessage(text: string, attributes?: ChatMessageAttributes): Promise<ChatMessage> {
    const { user_id, username, avatar } = User;
    return this.conversation.send(newMessage(text, { fromUser: { user_id, username, avatar }, ...attributes }));
  }

  onMessage(message: ChatMessage): void {
    for (const handler of this.messageHandlers.message ?? []) handler.onMessage(message);
  }

  /** Takes the place of a handler of the same name. */
  addEventHandler(event: string, handler: MessageHandler): void {
    const handlers = this.messageHandlers[event] ?? [];
    const isSame = ({ componentName }: MessageHandler) => componentName === handler.componentName;
    this.messageHandlers[event] = handlers.some(isSame)
      ? handlers.map((each) => (isSame(each) ? handler : each))
      : [...handlers, handler];
  }

  removeEventHandler(event: string, { componentName }: Pick<MessageHandler, 'componentName'>): void {
    const handlers = this.messageHandlers[event] ?? [];
    this.messageHandlers[event] = handlers.filter((handler) => handler.componentName !== componentName);
  }

  async getLastMessage(): Promise<ChatMessage> {
    const last = (await this.queryMessages({ limit: 1 })).at(-1);
    if (!last) throw new Error('No Messages');
    return last;
  }

  getUnreadCount(): number {
    return this.conversation.unreadMessagesCount;
  }

  setRead(): void {
    // Unread messages are counted again when the service can't be reached now.
    this.conversation.read().catch(() => undefined);
  }

  getCreator(): string {
    return this.conversation.creator;
  }

  mute(): Promise<void> {
    return this.conversation.setMuted(true);
  }

  unmute(): Promise<void> {
    return this.conversation.setMuted(false);
  }

  /** Sets one of the user's own marks. The list of conversations reloads once the service has it. */
  setAttr(name: string, value: boolean | number): void {
    this.conversation.save(isMark(name) ? { [name]: value } : {}).then(
      () => setTimeout(() => EventEmitter.emit('conversations-update'), 100),
      () => undefined,
    );
  }

  getAttr(name: string): string | undefined {
    return isMark(name) ? this.conversation.attributes[name] : undefined;
  }

  isPinned(): boolean {
    return ownMark(this.conversation, 'qlPinned') === true;
  }

  /** Replaces a sent message; of the partner's only `deleteBy` can change. */
  update(old: Pick<ChatMessage, 'id'>, message: ChatMessage): Promise<void> {
    return this.conversation.update(old, message);
  }

  quit(): Promise<void> {
    return this.conversation.quit();
  }
}
