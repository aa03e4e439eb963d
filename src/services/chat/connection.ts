/**
 * The line to the chat service. It signs in with a fresh ticket each time, notices when the other end
 * has gone silent, and keeps coming back until it is closed.
 */
import type { Unsubscribe } from '@/platform/contracts';
import { network } from '@/platform/network';

import { Line } from '../Line';
import { tidyFrame } from '../tidyAnswer';
import { chatSocketPath, type Answer, type AnswerFrame, type Ask, type News, type QuestionName } from './protocol';

const ANSWER_TIME = 10_000;
const HEARTBEAT = 30_000;
const LONGEST_PAUSE = 30_000;
/** Between two tries with a service that has said no. */
const LONGEST_REST = 3_600_000;

/** The service has answered, and says no. Any other failure is one of the line. */
export class Refused extends Error {}

interface Waiting {
  resolve: (answer: any) => void;
  reject: (error: Error) => void;
  timer: ReturnType<typeof setTimeout>;
}

export interface ConnectionOptions {
  /** Scheme and host of the service. */
  server: string;
  /** Rejects with `Refused` when the server gives none. */
  getTicket: () => Promise<string>;
  onNews: (news: News) => void;
  /** Called with true after each sign-in, with false when the line or the network is lost. */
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
  /** The newest message that has come through; what is said during a break follows on the next sign-in. */
  private newest?: number;

  constructor(private readonly options: ConnectionOptions) {
    this.stopWatching = network.onChange((online) => {
      if (online) this.resume();
      else options.onConnected(false);
    });
  }

  /** Signs in; a try that is under way is joined. After a failure the next try follows by itself. */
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

  /** Makes sure that the line is good: after a pause of the app or of the network it often isn't. */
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
      // Silence means that the line is dead, although nobody said so.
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

  /** Also when the sign-in has ended. Who has a new one, after a new password, gets a ticket for it; nobody else does. */
  private lose(): void {
    const wasSignedIn = this.signedIn;
    this.drop();
    if (!wasSignedIn || this.closed) return;
    this.options.onConnected(false);
    this.retryLater();
  }

  /** Lets go of the socket; whoever still waits for an answer hears that there will be none. */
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
