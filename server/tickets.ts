/**
 * Single-use tickets that replace the session token in places where it could be intercepted, such as the URL of a
 * WebSocket. The signed-in user gets them in an encrypted API response.
 */
import { randomBytes } from 'node:crypto';

import type { Call, Service } from './contracts';

const TICKET_LIFE = 60_000;

export type Holder = Pick<Call, 'service' | 'userId' | 'address' | 'token'>;

export class Tickets {
  private readonly holders = new Map<string, Holder & { until: number }>();

  constructor(service: Service) {
    service.onSignOut((userId, token) => {
      for (const [ticket, holder] of this.holders) if (cameBySignIn(holder, userId, token)) this.holders.delete(ticket);
    });
  }

  make(call: Call): string {
    for (const [old, { until }] of this.holders) if (until < Date.now()) this.holders.delete(old);
    const ticket = randomBytes(24).toString('hex');
    const { service, address, token } = call;
    this.holders.set(ticket, { service, address, token, userId: call.requireUser(), until: Date.now() + TICKET_LIFE });
    return ticket;
  }

  /** Redeems a ticket and returns its owner. Returns undefined if the ticket is unknown, expired or already used. */
  take(ticket: unknown): Holder | undefined {
    const holder = this.holders.get(ticket as string);
    this.holders.delete(ticket as string);
    return holder && holder.until >= Date.now() ? holder : undefined;
  }
}

/**
 * Whether a ticket or socket belongs to the session with this token. Without a token, any session of the user counts.
 */
export const cameBySignIn = (holder: Pick<Holder, 'userId' | 'token'>, userId: number, token?: string) =>
  holder.userId === userId && (!token || holder.token === token);
