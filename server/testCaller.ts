/** Test helpers: sign in sample people and send requests to a running service, as the app does. */
import { randomBytes } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { decrypt, seal } from '@/services/cipher';

import { sql } from './database';
import { api } from './endpoints';
import { addWorks, type NewWorks } from './features/works/records';
import { hashToken } from './requests';
import { createService, type RunningService, type ServiceOptions } from './service';

/** Starts a service with a temporary data folder, which is deleted when the service closes. */
export async function startFresh(options?: Omit<ServiceOptions, 'dataFolder' | 'port'>): Promise<RunningService> {
  const dataFolder = mkdtempSync(join(tmpdir(), 'quillet-'));
  const running = await createService({ ...options, dataFolder, port: 0 });
  return {
    ...running,
    async close() {
      await running.close();
      rmSync(dataFolder, { recursive: true });
    },
  };
}

/**
 * Returns a function that sends API requests as this user; signed out without an id and token. `madeAt` is the
 * request's time in milliseconds, by default now. Refusals reject with the decrypted response, as in the app.
 */
export const askAs =
  ({ service, address }: RunningService, userId = 0, token: string | null = null, madeAt?: number) =>
  async (path: string, data: object = {}): Promise<any> => {
    const { settings, now } = service;
    const request = JSON.stringify({ ...data, _userid: userId, _token: token });
    const body = JSON.stringify(seal(request, settings, madeAt ?? now() * 1000, randomBytes(8)));
    // A connection that is kept alive would fail when a test restarts the service.
    const headers = { 'Content-Type': 'application/json', Connection: 'close' };
    const reply: any = await (await fetch(address + path, { method: 'POST', headers, body })).json();
    const answer = JSON.parse(decrypt(reply.response, settings.aesKey));
    if (reply.result !== 'success') throw Object.assign(new Error(answer.message), answer);
    return answer;
  };

interface SentFile {
  bytes: Uint8Array | string;
  name?: string;
  scene?: string;
}

/** Uploads a file as the app does, and resolves with the response. */
export async function sendFile(
  { service, address }: RunningService,
  /** `token` can also be an upload ticket. */
  person: { user_id: number; token: string },
  { bytes, name = 'a.jpg', scene = 'works-1-0' }: SentFile,
): Promise<any> {
  const form = new FormData();
  form.append('file', new Blob([bytes as BlobPart]), name);
  const fields = { oss: '', scene, _userid: String(person.user_id), _token: person.token, item: '' };
  for (const [field, value] of Object.entries(fields)) form.append(field, value);
  const headers = { Authorization: `Bearer ${person.user_id} ${person.token}` };
  const reply: any = await (
    await fetch(address + api.users.uploadFile, { method: 'POST', headers, body: form })
  ).json();
  return { result: reply.result, ...JSON.parse(decrypt(reply.response, service.settings.aesKey)) };
}

/**
 * Signs in a user without a password. Returns the user's public record with the token and a function `ask`, which sends
 * requests.
 */
export function signInAs(running: RunningService, userId: number) {
  const { db, now, person } = running.service;
  const token = randomBytes(16).toString('hex');
  sql(db, 'INSERT INTO sessions VALUES (?, ?, ?)').run(hashToken(token), userId, now());
  return { ...person(userId)!, token, ask: askAs(running, userId, token) };
}

export type TestPerson = ReturnType<typeof signInAs>;

/** Adds a work by this user and returns its id. By default it is public and has a single picture. */
export const publishAs = ({ service }: RunningService, author: TestPerson, works?: Partial<NewWorks>): number =>
  addWorks(service, {
    userId: author.user_id,
    createdAt: service.now(),
    images: [{ image: '/samples/none.jpg', width: 3, height: 4 }],
    ...works,
  });

/** Polls until `look` returns a truthy value, and resolves with it. */
export async function until<Value>(look: () => Value | Promise<Value>): Promise<NonNullable<Value>> {
  const end = Date.now() + 30_000;
  while (Date.now() < end) {
    const value = await look();
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
  throw new Error('Timed out while waiting for a condition');
}
