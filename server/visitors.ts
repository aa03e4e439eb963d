/** WebSockets of signed-in users. A client authenticates with a ticket from the API. */
import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';

import type { FastifyInstance } from 'fastify';
import { WebSocketServer, type WebSocket } from 'ws';

import { SIGNED_OUT, TICKET_REFUSED } from '@/services/chat/protocol';

import type { Call, Service } from './contracts';
import { cameByOwnAddress } from './requests';
import { type Holder, cameBySignIn, Tickets } from './tickets';

const HEARTBEAT = 30_000;
const LEAVING_TIME = 1000;

export interface Visitor extends Holder {
  socket: WebSocket;
}

/**
 * Closes a socket and ignores everything it still receives. If the client doesn't close its side within a second, the
 * connection is terminated.
 */
export function dismiss(socket: WebSocket, code: number): void {
  socket.removeAllListeners('message');
  socket.close(code);
  setTimeout(() => socket.terminate(), LEAVING_TIME).unref();
}

export class Visitors {
  private readonly tickets: Tickets;
  private readonly inside = new Set<Visitor>();

  constructor(service: Service) {
    this.tickets = new Tickets(service);
    service.onSignOut((userId, token) => this.showOut(userId, token));
  }

  makeTicket = (call: Call): string => this.tickets.make(call);

  /** Redeems the ticket and registers the socket under its owner. Closes the socket if the ticket is invalid. */
  admit(ticket: unknown, socket: WebSocket): Visitor | undefined {
    const holder = this.tickets.take(ticket);
    if (!holder) {
      dismiss(socket, TICKET_REFUSED);
      return undefined;
    }
    const visitor = { ...holder, socket };
    this.inside.add(visitor);
    socket.on('close', () => this.inside.delete(visitor));
    return visitor;
  }

  of(userId: number): Visitor[] {
    return [...this.inside].filter((visitor) => visitor.userId === userId);
  }

  private showOut(userId: number, token?: string): void {
    for (const visitor of this.inside) {
      if (!cameBySignIn(visitor, userId, token)) continue;
      this.inside.delete(visitor);
      dismiss(visitor.socket, SIGNED_OUT);
    }
  }
}

/**
 * Returns a function that creates one value for each running service, on first use. Tests run several services in one
 * process.
 */
export function perService<Value>(make: (service: Service) => Value): (service: Service) => Value {
  const values = new WeakMap<Service, Value>();
  return (service) => {
    let value = values.get(service);
    if (value === undefined) values.set(service, (value = make(service)));
    return value;
  };
}

type Door = (query: URLSearchParams, request: IncomingMessage, connection: Duplex, head: Buffer) => void;

const doors = new WeakMap<Server, Map<string, Door>>();

/**
 * Returns the WebSocket handlers of a server by path. Upgrade requests to unknown paths are disconnected, because open
 * connections would prevent the service from closing.
 */
function doorsOf(server: Server): Map<string, Door> {
  const known = doors.get(server);
  if (known) return known;
  const paths = new Map<string, Door>();
  doors.set(server, paths);
  server.on('upgrade', (request, connection, head) => {
    const [path, query] = (request.url ?? '').split('?');
    const open = paths.get(path);
    if (open && cameByOwnAddress(request)) open(new URLSearchParams(query), request, connection, head);
    else connection.destroy();
  });
  return paths;
}

/** Accepts WebSocket connections at a path of the service. */
export function acceptSockets(
  app: FastifyInstance,
  path: string,
  onOpen: (socket: WebSocket, query: URLSearchParams) => void,
): void {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });
  doorsOf(app.server).set(path, (query, request, connection, head) => {
    sockets.handleUpgrade(request, connection, head, (socket) => {
      // An invalid frame closes the socket. Without this listener its error event would crash the service.
      socket.on('error', () => undefined);
      onOpen(socket, query);
    });
  });
  const heartbeat = setInterval(() => {
    for (const socket of sockets.clients) socket.ping();
  }, HEARTBEAT);
  app.addHook('preClose', async () => {
    clearInterval(heartbeat);
    for (const socket of sockets.clients) socket.terminate();
  });
}
