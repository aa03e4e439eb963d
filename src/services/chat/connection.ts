/**
 * The connection to the chat service. It signs in with a new ticket each time, detects when the service no longer
 * responds, and reconnects until it is closed.
 */
import type { Unsubscribe } from '@/platform/contracts';
import { network } from '@/platform/network';

import { Line } from '../Line';
import { tidyFrame } from '../tidyAnswer';
import { chatSocketPath, type Answer, type AnswerFrame, type Ask, type News, type QuestionName } from './protocol';

const ANSWER_TIME = 10_000;
const HEARTBEAT = 30_000;
const LONGEST_PAUSE = 30_000;
/** The longest pause between two attempts after the service has refused access, in milliseconds. */
const LONGEST_REST = 3_600_000;

/** The service has responded with a refusal. All other errors are connection failures. */
export class Refused extends Error {}

interface Waiting {
  resolve: (answer: any) => void;
  reject: (error: Error) => void;
  timer: ReturnType<typeof setTimeout>;
}

export interface ConnectionOptions {
  /** The scheme and host of the service. */
  server: string;
  /** Requests a ticket from the service. Rejects with `Refused` if the service grants none. */
  getTicket: () => Promise<string>;
  onNews: (news: News) => void;
  /** Called with true after each sign-in, and with false when the socket or the network connection is lost. */
  onConnected: (connected: boolean) => void;
}

export class Connection {
  private readonly line = new Line({
    onMessage: (text) => this.receive(tidyFrame(JSON.parse(text))),
    onLost: () => this.lose(),
    onPing: () => this.resume(),
    pingInterval: HEARTBEAT,
  });
  private signedIn = false;
  private closed = false;
  private connecting: Promise<void> | null = null;
  private failures = 0;
  private readonly stopWatching: Unsubscribe;
  private readonly waiting = new Map<number, Waiting>();
  private questions = 0;
  /**
   * The id of the newest message received. After an interruption, the next sign-in requests the messages after this
   * one.
   */
  private newest?: number;

  constructor(private readonly options: ConnectionOptions) {
    this.stopWatching = network.onChange((online) => {
      if (online) this.resume();
      else options.onConnected(false);
    });
  }

  /**
   * Signs in to the chat service. If an attempt is already running, returns its promise. After a failure, the next
   * attempt starts automatically.
   */
  connect(): Promise<void> {
    this.connecting ??= this.signIn()
      .catch((error) => {
        this.drop();
        this.retryLater(error instanceof Refused ? LONGEST_REST : LONGEST_PAUSE);
        throw error;
      })
      .finally(() => (this.connecting = null));
    return this.connecting;
  }

  /**
   * Checks whether the connection still works. It often doesn't after the app was in the background or the network was
   * lost.
   */
  resume(): void {
    if (this.closed) return;
    if (!this.signedIn) {
      this.connect().catch(() => undefined);
      return;
    }
    this.ask('ping', {}).then(
      () => this.options.onConnected(true),
      () => undefined,
    );
  }

  ask<Name extends QuestionName>(question: Name, ask: Ask<Name>): Promise<Answer<Name>> {
    return this.signedIn ? this.send(question, ask) : Promise.reject(new Error('Not Connected'));
  }

  close(): void {
    if (this.signedIn) this.options.onConnected(false);
    this.closed = true;
    this.stopWatching();
    this.drop();
  }

  private async signIn(): Promise<void> {
    const ticket = await this.options.getTicket();
    if (this.closed) throw new Error('Closed');
    this.line.open(this.options.server.replace(/^http/, 'ws') + chatSocketPath);
    const { newest } = await this.send('login', { ticket, since: this.newest });
    if (this.closed) throw new Error('Closed');
    this.newest ??= newest;
    this.signedIn = true;
    this.failures = 0;
    this.options.onConnected(true);
  }

  private send<Name extends QuestionName>(question: Name, ask: Ask<Name>): Promise<Answer<Name>> {
    const socket = this.line.socket!;
    const number = ++this.questions;
    const frame = JSON.stringify({ number, question, ask });
    return new Promise((resolve, reject) => {
      // Without a response in time, the connection counts as lost, even if the socket is still open.
      const timer = setTimeout(() => this.lose(), ANSWER_TIME);
      this.waiting.set(number, { resolve, reject, timer });
      if (socket.readyState === WebSocket.CONNECTING) socket.onopen = () => socket.send(frame);
      else socket.send(frame);
    });
  }

  private receive(frame: AnswerFrame | News): void {
    if ('news' in frame) {
      if (frame.news === 'message') this.newest = Math.max(this.newest ?? 0, frame.message.id);
      this.options.onNews(frame);
      return;
    }
    const waiting = this.waiting.get(frame.number);
    if (!waiting) return;
    this.waiting.delete(frame.number);
    clearTimeout(waiting.timer);
    if ('error' in frame) waiting.reject(new Refused(frame.error));
    else waiting.resolve(frame.answer);
  }

  /**
   * Called when the connection is lost, also when the service has closed it because the sign-in has ended. The next
   * attempt needs a new ticket, which the service grants only if the user has signed in again, for example after a
   * change of password.
   */
  private lose(): void {
    const wasSignedIn = this.signedIn;
    this.drop();
    if (!wasSignedIn || this.closed) return;
    this.options.onConnected(false);
    this.retryLater();
  }

  /** Closes the socket and rejects all requests that are waiting for a response. */
  private drop(): void {
    this.line.close();
    this.signedIn = false;
    const waiting = [...this.waiting.values()];
    this.waiting.clear();
    for (const { timer, reject } of waiting) {
      clearTimeout(timer);
      reject(new Error('Not Connected'));
    }
  }

  private retryLater(longest = LONGEST_PAUSE): void {
    if (this.closed) return;
    const pause = Math.min(1000 * 2 ** this.failures++, longest);
    this.line.retryIn(pause * (0.5 + Math.random() / 2), () => this.resume());
  }
}
