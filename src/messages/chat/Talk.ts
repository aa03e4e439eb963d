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
/** After so long without an answer the user may send again. */
const PATIENCE = 5000;
/** After so long the app does it by itself. */
const NEXT_TRY = 10_000;
const PAGE = 100;

/** Stands for a picture in apps that can't show any. */
const PICTURE_TEXT = '[您的版本不支持该消息类型]';

/** Talks that were left while something in them was still to be sent. */
const unfinished = new Map<string, Talk>();

/** What the service says of a failure; undefined when it is one of the line, or of a sign-in that can be renewed. */
function reasonOf(failure: any): string | undefined {
  if (failure?.isSignedOut) return undefined;
  const isAnswer = failure instanceof Refused || failure instanceof RefusedFile || failure?.result;
  return failure?.errorMessage ?? (isAnswer ? failure.message : undefined);
}

const isUnsent = ({ sending }: ChatLine) => sending !== undefined;
/** A message as it is found when the app starts again: one that was on its way has to go out anew. */
const asLeft = (line: ChatLine): ChatLine => ({
  ...line,
  // What has gone up is shown from there: by now the album may have lost it.
  picture: line.attributes.attachment ? undefined : line.picture,
  sending: line.sending === 'refused' ? 'refused' : 'failed',
});

/** Why a picture can't be sent. Somebody may have deleted it from the album meanwhile. */
async function explainPicture(failure: unknown, { uri }: PictureReference): Promise<unknown> {
  if (!(failure instanceof RefusedFile)) return failure;
  const isThere = await pictures.measure(uri).then(
    () => true,
    () => false,
  );
  return isThere ? failure : new RefusedFile('图片没有发送：它已经不在相册里了');
}

export interface TalkState {
  /** Newest first. */
  lines: ChatLine[];
  conversation?: ChatConversation;
  isLoading: boolean;
  isLoadingOlder: boolean;
  hasOlder: boolean;
}

/**
 * What is said between the user and one other person, while a chat screen shows it. Messages are sent one
 * after the other, in the order in which they were written, also when the screen has gone meanwhile.
 */
export class Talk {
  state: TalkState = { lines: [], isLoading: true, isLoadingOlder: false, hasOlder: false };
  private readonly watchers = new Set<() => void>();
  private readonly inOrder = queue();
  private subscriptions: Unsubscribe[] = [];
  private isOpen = false;
  private isInFront = false;
  /** When the oldest message that was loaded was said, also one that the user has deleted. */
  private earliest = 0;
  /** Nothing is missing between that one and the message of this time. What is heard live may have left some out. */
  private latest = 0;
  private clearedAt = 0;
  /** The unsent messages as they are stored. */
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

  /** Rejects when there is no way to the conversation. */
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

  /** What arrives counts as read while the user sees the screen. */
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
      // The next scroll asks again.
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

  /** The user has removed the whole talk: with it goes what never went out. */
  static async forget(partner: string): Promise<void> {
    const talk = Talk.with(partner);
    await talk.restoreUnsent();
    talk.change(() => []);
    talk.restWhenDone();
  }

  /** Takes a message away from the user; the partner keeps it. */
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
      // While the line still opens, nothing has been tried.
      if (IMClient.connected) tried++;
      try {
        return await IMClient.createConversation(this.partner);
      } catch (failure) {
        if (tried === TRIES || IMClient.isRefused || !this.isOpen) throw failure;
        await wait(PAUSE);
      }
    }
  }

  /** The line is there, or there again: what was written meanwhile goes out, and what was said comes in. */
  private readonly resume = async (): Promise<void> => {
    if (User.getChatId() !== this.ownChatId) return;
    for (const { key } of this.stuck()) void this.send(key);
    await this.catchUp();
  };

  /** Who has left the screen is heard until the last message is out. */
  private restWhenDone(): void {
    if (this.isOpen || this.state.lines.length > 0) return;
    unfinished.delete(this.name);
    EventEmitter.removeListener('conversations-update', this.resume);
  }

  /** Loads what was said last, back to what was there before. */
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
      // The next event asks again.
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
    // The user has deleted all of it.
    if (seen.length === 0 && this.state.hasOlder) await this.load(conversation);
  }

  private hear(message: ChatMessage): void {
    // Deleted on another device.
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

  /** What was still to be sent when the app was closed. */
  private async restoreUnsent(): Promise<void> {
    const lines = await unsentMessages.read<ChatLine>(this.name).catch(() => []);
    this.change((held) => join(held, lines.map(asLeft)));
  }

  private keepUnsent(): void {
    const lines = this.state.lines.filter(isUnsent);
    const before = this.kept;
    const isSame = lines.length === before.length && lines.every((line, place) => line === before[place]);
    if (isSame || User.getChatId() !== this.ownChatId) return;
    this.kept = lines;
    const known = before.map(({ key }) => key);
    // Until the app is closed they are here anyway.
    unsentMessages.write(this.name, lines, known).catch(() => undefined);
  }

  /** All of them are stored by one write: the app may be closed right after it. */
  private begin(said: { message: ChatMessage; picture?: PictureReference }[]): void {
    const put = (lines: ChatLine[], { message, picture }: (typeof said)[number]) =>
      add(lines, { ...message, from: this.ownChatId }, { picture, sending: 'waiting' });
    this.change((lines) => said.reduce(put, lines));
    for (const { message } of said) void this.send(message.id);
  }

  /** What the line has kept back, in the order in which it was written. */
  private stuck = () => this.state.lines.filter((line) => line.sending === 'failed' && isOnItsWay(line)).reverse();

  private send(key: string): Promise<void> {
    this.changeLine(key, { sending: 'waiting', failure: undefined });
    return this.inOrder(async () => {
      const time = this.find(key)?.time ?? 0;
      const earlier = () => this.stuck().filter((line) => line.time < time);
      for (const line of earlier()) await this.deliver(line.key);
      if (IMClient.connected || earlier().length === 0) return this.deliver(key);
      // It would overtake them if the line came back right now.
      this.changeLine(key, { sending: 'failed' });
      this.tryLater();
    });
  }

  private async deliver(key: string): Promise<void> {
    const line = this.find(key);
    // Deleted, or an earlier try has got through after all.
    if (!line?.sending) return;
    let patience: ReturnType<typeof setTimeout> | undefined;
    try {
      const { isBlacklist } = await User.checkBlacklist({
        toUserId: Number(userIdOf(this.partner)),
        content: line.text,
      });
      if (isBlacklist) {
        this.changeLine(key, { sending: 'refused' });
        return;
      }
      const attributes = await this.withPicture(line);
      const conversation = this.state.conversation ?? (await IMClient.createConversation(this.partner));
      patience = setTimeout(() => this.changeLine(key, { sending: 'failed' }), PATIENCE);
      const sent = await conversation.send({ ...newMessage(line.text, attributes), id: key });
      if (this.find(key)) this.change((lines) => confirm(lines, key, sent));
      // Deleted while it was on its way.
      else conversation.hideMessage(sent).catch(() => undefined);
    } catch (failure) {
      this.changeLine(key, { sending: 'failed', failure: reasonOf(failure) });
      this.tryLater();
    } finally {
      clearTimeout(patience);
      if (!this.isOpen) this.change((lines) => lines.filter(isUnsent));
      this.restWhenDone();
    }
  }

  /** A single request may have got lost. Only when the chat's own line breaks, its return is told. */
  private tryLater(): void {
    clearTimeout(this.nextTry);
    this.nextTry = setTimeout(() => {
      if (IMClient.connected && this.stuck().length > 0) void this.resume();
    }, NEXT_TRY);
  }

  /** The picture goes up once, however often the message is sent. */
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
