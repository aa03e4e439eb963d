import type { PictureReference } from '@/models/pickedPictures';
import type { Unsubscribe } from '@/platform/contracts';
import { RefusedFile } from '@/platform/failures';
import { pictures } from '@/platform/pictures';
import { queue, wait } from '@/platform/promises';
import { visibleText } from '@/services/characters';
import type { ChatConversation } from '@/services/chat/ChatConversation';
import { Refused } from '@/services/chat/connection';
import { userIdOf } from '@/services/chat/protocol';
import { newMessage, type ChatMessage } from '@/services/chat/realtime';
import { unsentMessages } from '@/services/chat/unsentMessages';
import { Tools } from '@/services/Tools';

import { add, type ChatLine, confirm, follow, isFor, isOnItsWay, join, linesOf } from './lines';

const TRIES = 3;
const PAUSE = 500;
/** Milliseconds without a response, after which a message is shown as failed and the user can send it again. */
const PATIENCE = 5000;
/** Milliseconds after a failure until the app sends the message again automatically. */
const NEXT_TRY = 10_000;
const PAGE = 100;

/** The text of a message with a picture, for old versions of the app that can't show pictures in chats. */
const PICTURE_TEXT = '[您的版本不支持该消息类型]';

/** Chats whose screens were closed while messages were still being sent. */
const unfinished = new Map<string, Talk>();

/**
 * Returns the service's reason for a failure. Returns undefined if the connection has failed, or if the sign-in has
 * expired and can be renewed.
 */
function reasonOf(failure: any): string | undefined {
  if (failure?.isSignedOut) return undefined;
  const isAnswer = failure instanceof Refused || failure instanceof RefusedFile || failure?.result;
  return failure?.errorMessage ?? (isAnswer ? failure.message : undefined);
}

const isUnsent = ({ sending }: ChatLine) => sending !== undefined;
/** Restores an unsent message when the app starts again. If it was being sent, it must be sent again. */
const asLeft = (line: ChatLine): ChatLine => ({
  ...line,
  // An uploaded picture is loaded from the server, because it may have been deleted from the album.
  picture: line.attributes.attachment ? undefined : line.picture,
  sending: line.sending === 'refused' ? 'refused' : 'failed',
});

/** Returns the reason why a picture can't be sent. It may have been deleted from the album in the meantime. */
async function explainPicture(failure: unknown, { uri }: PictureReference): Promise<unknown> {
  if (!(failure instanceof RefusedFile)) return failure;
  const isThere = await pictures.measure(uri).then(
    () => true,
    () => false,
  );
  return isThere ? failure : new RefusedFile('图片没有发送：它已经不在相册里了');
}

export interface TalkState {
  /** The messages, newest first. */
  lines: ChatLine[];
  conversation?: ChatConversation;
  isLoading: boolean;
  isLoadingOlder: boolean;
  hasOlder: boolean;
}

/**
 * The state of a chat between the signed-in user and another user. Messages are sent one after the other, in the order
 * in which they were written, even if the chat screen has been closed.
 */
export class Talk {
  state: TalkState = { lines: [], isLoading: true, isLoadingOlder: false, hasOlder: false };
  private readonly watchers = new Set<() => void>();
  private readonly inOrder = queue();
  private subscriptions: Unsubscribe[] = [];
  private isOpen = false;
  private isInFront = false;
  /** The time of the oldest loaded message, including messages that the user has deleted. */
  private earliest = 0;
  /**
   * All messages between `earliest` and this time have been loaded. Later messages may be missing, because they arrive
   * as live events, which can get lost.
   */
  private latest = 0;
  private clearedAt = 0;
  /** The unsent messages that are stored on the device. */
  private kept: ChatLine[] = [];
  private nextTry?: ReturnType<typeof setTimeout>;

  private constructor(
    private readonly ownChatId: string,
    private readonly partner: string,
  ) {}

  static with(partner: string): Talk {
    const ownChatId = User.getChatId() ?? '';
    return unfinished.get(`${ownChatId} ${partner}`) ?? new Talk(ownChatId, partner);
  }

  private get name(): string {
    return `${this.ownChatId} ${this.partner}`;
  }

  watch = (watcher: () => void): Unsubscribe => {
    this.watchers.add(watcher);
    return () => void this.watchers.delete(watcher);
  };

  getState = (): TalkState => this.state;

  /** Opens the conversation and loads its latest messages. Rejects if the conversation can't be opened. */
  async open(): Promise<void> {
    this.isOpen = true;
    EventEmitter.removeListener('conversations-update', this.resume);
    EventEmitter.addListener('conversations-update', this.resume);
    const restored = this.restoreUnsent();
    const conversation = await this.findConversation();
    await restored;
    if (!this.isOpen) return;
    this.clearedAt = conversation.clearedAt;
    this.set({ conversation });
    this.subscriptions = [
      conversation.onMessage((message) => this.hear(message)),
      conversation.onChange(() => this.forgetCleared(conversation)),
    ];
    this.read();
    await this.resume();
    this.set({ isLoading: false });
  }

  close(): void {
    this.isOpen = false;
    for (const unsubscribe of this.subscriptions.splice(0)) unsubscribe();
    this.earliest = this.latest = 0;
    const lines = this.state.lines.filter(isUnsent);
    this.set({ lines, conversation: undefined, isLoading: true, hasOlder: false });
    unfinished.set(this.name, this);
    this.restWhenDone();
  }

  /** While the user sees the screen, new messages are marked as read. */
  setInFront(isInFront: boolean): void {
    this.isInFront = isInFront;
    this.read();
  }

  loadOlder = async (): Promise<void> => {
    const { conversation, isLoadingOlder, hasOlder } = this.state;
    if (!conversation || isLoadingOlder || !hasOlder) return;
    this.set({ isLoadingOlder: true });
    try {
      await this.load(conversation);
    } catch {
      // If the request for older messages fails, scrolling again repeats it.
    }
    this.set({ isLoadingOlder: false });
  };

  say(text: string): void {
    if (visibleText(text)) this.begin([{ message: newMessage(text) }]);
  }

  show(pictures: PictureReference[]): void {
    this.begin(pictures.map((picture) => ({ message: newMessage(PICTURE_TEXT), picture })));
  }

  sendAgain(key: string): void {
    const line = this.find(key);
    if (line?.sending === 'failed' || line?.sending === 'refused') void this.send(key);
  }

  /** Deletes the unsent messages of a conversation that the user has deleted. */
  static async forget(partner: string): Promise<void> {
    const talk = Talk.with(partner);
    await talk.restoreUnsent();
    talk.change(() => []);
    talk.restWhenDone();
  }

  /** Deletes a message for the signed-in user. The other user still sees it. */
  async remove(line: ChatLine): Promise<void> {
    this.change((lines) => lines.filter(({ key }) => key !== line.key));
    if (line.sending) return;
    try {
      await this.state.conversation!.hideMessage(line);
    } catch {
      this.change((lines) => join(lines, [line]));
      Tools.toast('删除失败，请检查网络');
    }
  }

  // ---------------------------------------------------------------- the conversation

  private async findConversation(): Promise<ChatConversation> {
    if (!this.ownChatId || !this.partner) throw new Error('Nobody to talk to');
    for (let tried = 0; ;) {
      // Only attempts to open the conversation with an established connection count.
      if (IMClient.connected) tried++;
      try {
        return await IMClient.createConversation(this.partner);
      } catch (failure) {
        if (tried === TRIES || IMClient.isRefused || !this.isOpen) throw failure;
        await wait(PAUSE);
      }
    }
  }

  /**
   * Called when the connection is established, also after an interruption. Sends the unsent messages and loads those
   * that were missed.
   */
  private readonly resume = async (): Promise<void> => {
    if (!this.isOwnerHere()) return;
    for (const { key } of this.stuck()) void this.send(key);
    await this.catchUp();
  };

  /** Stops listening for the connection once the screen is closed and all messages have been sent. */
  private restWhenDone(): void {
    if (this.isOpen || this.state.lines.length > 0) return;
    unfinished.delete(this.name);
    EventEmitter.removeListener('conversations-update', this.resume);
  }

  /** Loads the latest messages, back to those that have already been loaded. */
  private async catchUp(): Promise<void> {
    const { conversation } = this.state;
    if (!conversation) return;
    const known = this.latest;
    let startTime: number | undefined;
    let newest = known;
    try {
      do {
        const page = await conversation.queryMessages({ startTime, limit: PAGE });
        if (!this.isOpen) return;
        newest = Math.max(newest, Number(page.at(-1)?.timestamp ?? 0));
        startTime = page.length === PAGE ? Number(page[0].timestamp) : 0;
        await this.take(conversation, page);
      } while (known && startTime > known);
      this.latest = newest;
    } catch {
      // If the request for the latest messages fails, the next event of the chat connection repeats it.
    }
  }

  private async load(conversation: ChatConversation): Promise<void> {
    const page = await conversation.queryMessages({ startTime: this.earliest, limit: PAGE });
    if (this.isOpen) await this.take(conversation, page);
  }

  private async take(conversation: ChatConversation, page: ChatMessage[]): Promise<void> {
    const first = Number(page[0]?.timestamp ?? 0);
    const isOldest = !this.earliest || first < this.earliest;
    if (isOldest) this.earliest = first || this.earliest;
    const seen = page.filter((message) => isFor(User.user_id, message));
    this.set({ lines: join(this.state.lines, linesOf(seen)), ...(isOldest && { hasOlder: page.length === PAGE }) });
    // If the user has deleted all messages of this page, load the next page.
    if (seen.length === 0 && this.state.hasOlder) await this.load(conversation);
  }

  private hear(message: ChatMessage): void {
    // The message was deleted on another device.
    if (!isFor(User.user_id, message)) return this.change((lines) => lines.filter(({ id }) => id !== message.id));
    this.change((lines) => add(lines, message));
    this.read();
  }

  private read(): void {
    if (this.isInFront && this.isOpen) this.state.conversation?.setRead();
  }

  private forgetCleared({ clearedAt }: ChatConversation): void {
    if (clearedAt === this.clearedAt) return;
    this.clearedAt = clearedAt;
    this.set({ hasOlder: false });
    this.change((lines) =>
      lines.filter(({ time, sending }) => sending === 'waiting' || (!sending && time > clearedAt)),
    );
  }

  // ---------------------------------------------------------------- sending

  /** Restores the messages that hadn't been sent when the app was closed. */
  private async restoreUnsent(): Promise<void> {
    const lines = await unsentMessages.read<ChatLine>(this.name).catch(() => []);
    this.change((held) => join(held, lines.map(asLeft)));
  }

  private keepUnsent(): void {
    const lines = this.state.lines.filter(isUnsent);
    const before = this.kept;
    const isSame = lines.length === before.length && lines.every((line, index) => line === before[index]);
    if (isSame || User.getChatId() !== this.ownChatId) return;
    this.kept = lines;
    const known = before.map(({ key }) => key);
    // If storing fails, the messages are still in memory until the app is closed.
    unsentMessages.write(this.name, lines, known).catch(() => undefined);
  }

  /**
   * Adds new messages and sends them. They are stored in a single write, because the app may be closed right after it.
   */
  private begin(said: { message: ChatMessage; picture?: PictureReference }[]): void {
    const put = (lines: ChatLine[], { message, picture }: (typeof said)[number]) =>
      add(lines, { ...message, from: this.ownChatId }, { picture, sending: 'waiting' });
    this.change((lines) => said.reduce(put, lines));
    for (const { message } of said) void this.send(message.id);
  }

  /** Returns the messages that couldn't be sent because of the connection, oldest first. */
  private stuck = () => this.state.lines.filter((line) => line.sending === 'failed' && isOnItsWay(line)).reverse();

  private send(key: string): Promise<void> {
    this.changeLine(key, { sending: 'waiting', failure: undefined });
    return this.inOrder(async () => {
      const time = this.find(key)?.time ?? 0;
      const earlier = () => this.stuck().filter((line) => line.time < time);
      for (const line of earlier()) await this.deliver(line.key);
      if (IMClient.connected || earlier().length === 0) return this.deliver(key);
      // If the connection returned at this moment, this message would overtake the earlier ones.
      this.changeLine(key, { sending: 'failed' });
      this.tryLater();
    });
  }

  /** Whether the author of the unsent messages is still signed in, and not somebody else by now. */
  private readonly isOwnerHere = () => User.isLogin && User.getChatId() === this.ownChatId;

  /** Requests are sent by whoever is signed in, so this is checked after each wait. */
  private checkOwner(): void {
    if (!this.isOwnerHere()) throw new Error('The author has signed out');
  }

  private async deliver(key: string): Promise<void> {
    const line = this.find(key);
    // The message was deleted, or an earlier attempt has succeeded after all.
    if (!line?.sending) return;
    let patience: ReturnType<typeof setTimeout> | undefined;
    try {
      this.checkOwner();
      const { isBlacklist } = await User.checkBlacklist({
        toUserId: Number(userIdOf(this.partner)),
        content: line.text,
      });
      this.checkOwner();
      if (isBlacklist) {
        this.changeLine(key, { sending: 'refused' });
        return;
      }
      const attributes = await this.withPicture(line);
      this.checkOwner();
      const conversation = this.state.conversation ?? (await IMClient.createConversation(this.partner));
      // The message was deleted before it was sent. If an earlier response was lost, the service may already have the
      // message, and returns its id only if it is sent again.
      if (!this.find(key) && !line.wasSent) return;
      this.changeLine(key, { wasSent: true });
      patience = setTimeout(() => this.changeLine(key, { sending: 'failed' }), PATIENCE);
      const sent = await conversation.send({ ...newMessage(line.text, attributes), id: key });
      if (this.find(key)) this.change((lines) => confirm(lines, key, sent));
      // The message was deleted while it was being sent.
      else conversation.hideMessage(sent).catch(() => undefined);
    } catch (failure) {
      // A message whose author has signed out is sent when they are back, whatever the service has said meanwhile.
      this.changeLine(key, { sending: 'failed', failure: this.isOwnerHere() ? reasonOf(failure) : undefined });
      this.tryLater();
    } finally {
      clearTimeout(patience);
      if (!this.isOpen) this.change((lines) => lines.filter(isUnsent));
      this.restWhenDone();
    }
  }

  /**
   * Sends failed messages again after a while. If the connection itself breaks, an event reports its return, but a
   * single request can also get lost while the connection stays open.
   */
  private tryLater(): void {
    clearTimeout(this.nextTry);
    this.nextTry = setTimeout(() => {
      if (IMClient.connected && this.stuck().length > 0) void this.resume();
    }, NEXT_TRY);
  }

  /** Uploads the picture of a message. This happens only once, however often the message is sent. */
  private async withPicture({ key, picture, attributes }: ChatLine): Promise<ChatLine['attributes']> {
    if (!picture || attributes.attachment) return attributes;
    const { uri } = await upload({ item: picture, oss: true, scene: 'chat' }).catch(async (failure) => {
      throw await explainPicture(failure, picture);
    });
    const attachment = { type: 'image', uri, width: picture.width, height: picture.height };
    this.changeLine(key, { attributes: { attachment } });
    return { attachment };
  }

  // ---------------------------------------------------------------- state

  private find(key: string): ChatLine | undefined {
    return this.state.lines.find((line) => line.key === key);
  }

  private changeLine(key: string, change: Partial<ChatLine>): void {
    this.change((lines) => follow(lines, key, change));
  }

  private change(change: (lines: ChatLine[]) => ChatLine[]): void {
    this.set({ lines: change(this.state.lines) });
  }

  private set(change: Partial<TalkState>): void {
    this.state = { ...this.state, ...change };
    if (change.lines) this.keepUnsent();
    for (const watcher of this.watchers) watcher();
  }
}
