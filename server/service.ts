/** Starts the service: reads its settings, opens the database and registers all features with one HTTP server. */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Server } from 'node:net';

import fastify, { type FastifyError } from 'fastify';

import { Refusal, type Service } from './contracts';
import { afterWriting, openDatabase, sql } from './database';
import { databaseIn, occupy } from './dataFolder';
import { features } from './features';
import { deliverNotice } from './features/push';
import { findPerson } from './features/users/records';
import { addManyWorks } from './features/works/samples';
import { createFileKeeper, fileTables } from './files';
import { openBodies } from './openBodies';
import { addEndpoints, answer, cameByOwnAddress, hashToken, tooMuch } from './requests';
import { loadSettings } from './settings';
import { serveSite } from './site';
import { bringUpToDate } from './updates';

export interface ServiceOptions {
  dataFolder: string;
  /** The TCP port; 0 chooses any free port. */
  port: number;
  /** This computer's address in the local network, if phones should be able to reach the service, too. */
  networkAddress?: string;
  /** The number of additional sample works for performance tests. */
  works?: number;
  now?: () => number;
  sendSms?: Service['sendSms'];
}

export interface RunningService {
  /** The URL of the service on this computer, such as "http://127.0.0.1:8686". */
  address: string;
  /** The URL for phones in the local network. The same as `address` if `networkAddress` isn't set. */
  phoneAddress: string;
  service: Service;
  close(): Promise<void>;
}

const printSms: Service['sendSms'] = (mobile, text) => console.log(`短信 → ${mobile}：${text}`);

function build({ dataFolder, now, sendSms: deliverSms = printSms }: ServiceOptions): Service {
  const db = openDatabase(databaseIn(dataFolder));
  const clock = now ?? (() => Math.floor(Date.now() / 1000));
  const signOutListeners: Parameters<Service['onSignOut']>[0][] = [];
  let lastNotice = 0;

  const service: Service = {
    db,
    dataFolder,
    settings: loadSettings(dataFolder),
    files: createFileKeeper(db, dataFolder, clock),
    now: clock,
    sendSms: (mobile, text) => afterWriting(db, () => deliverSms(mobile, text)),
    person: (userId) => findPerson(service, userId),
    notify(userId, notice) {
      // Notice ids are based on the time, so that they are never reused after a restart.
      lastNotice = Math.max(lastNotice + 1, Date.now());
      deliverNotice(service, userId, { ...notice, objId: lastNotice });
    },
    signOut(userId, token) {
      const ended = 'DELETE FROM sessions WHERE userId = @userId AND (@tokenHash IS NULL OR tokenHash = @tokenHash)';
      sql(db, ended).run({ userId, tokenHash: token ? hashToken(token) : null });
      afterWriting(db, () => signOutListeners.forEach((listener) => listener(userId, token)));
    },
    onSignOut: (listener) => void signOutListeners.push(listener),
  };
  return service;
}

/**
 * Also accepts connections at one network address of this computer. Listening on all addresses would make the service
 * reachable from other networks, too.
 */
async function alsoListen(server: Server, host: string, port: number): Promise<Server> {
  const entrance = createServer((connection) => void server.emit('connection', connection));
  entrance.listen({ host, port });
  await once(entrance, 'listening');
  return entrance;
}

export async function createService(options: ServiceOptions): Promise<RunningService> {
  const lock = occupy(options.dataFolder);
  try {
    const running = await start(options);
    return {
      ...running,
      async close() {
        await running.close();
        lock.close();
      },
    };
  } catch (error) {
    lock.close();
    throw error;
  }
}

async function start(options: ServiceOptions): Promise<RunningService> {
  const service = build(options);
  await bringUpToDate(service, [{ name: 'files', tables: fileTables }, ...features]);
  await service.files.writeSamples();
  await service.files.removeReleased();
  await service.files.sweep();
  if (options.works) addManyWorks(service, options.works);

  const app = fastify({ forceCloseConnections: true });
  openBodies(app, service.settings);
  app.addHook('onRequest', async (request, reply) => {
    reply.header('Content-Security-Policy', "frame-ancestors 'self'");
    if (!cameByOwnAddress(request.raw))
      return reply.code(421).send('Unknown host name. Use the address that the service has printed.\n');
  });
  // This handler must neither throw nor return a promise: when @fastify/static reports an error, nobody would handle
  // the rejection.
  app.setErrorHandler<FastifyError>((error, _request, reply) => {
    if (error.code === 'FST_ERR_CTP_BODY_TOO_LARGE') {
      void answer(service, tooMuch).then((sealed) => reply.code(200).send(sealed));
      return;
    }
    const { statusCode = 500 } = error;
    if (statusCode >= 500) console.error(error);
    void reply.code(statusCode).send(statusCode >= 500 ? 'Something went wrong\n' : 'Bad request\n');
  });
  addEndpoints(
    app,
    service,
    features.flatMap(({ endpoints = [] }) => endpoints),
  );
  for (const { routes } of features) routes?.(app, service);
  await serveSite(app, service);
  app.setNotFoundHandler(async (request, reply) => {
    reply.code(404);
    if (request.method !== 'POST') return 'Not found\n';
    return answer(service, () => {
      throw new Refusal('该功能暂未开放');
    });
  });

  await app.listen({ host: '127.0.0.1', port: options.port });
  const { port } = app.server.address() as AddressInfo;
  const { networkAddress } = options;
  const entrance = networkAddress && (await alsoListen(app.server, networkAddress, port));
  const address = `http://127.0.0.1:${port}`;
  return {
    address,
    phoneAddress: networkAddress ? `http://${networkAddress}:${port}` : address,
    service,
    async close() {
      if (entrance) entrance.close();
      await app.close();
      service.db.close();
    },
  };
}
