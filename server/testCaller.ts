/** For tests: people of a running service who ask it things as the app does. */
import { randomBytes } from 'node:crypto';

import { decrypt, seal } from '@/services/cipher';
import { sql } from './database';
import { hashToken } from './requests';
import type { RunningService } from './service';

/** Asks with this id and token; signed out without them. Rejects with the outcome of a refusal, as the app's own requests do. */
export const askAs =
  ({ service, address }: RunningService, userId = 0, token: string | null = null) =>
  async (path: string, data: object = {}): Promise<any> => {
    const { settings } = service;
    const request = JSON.stringify({ ...data, _userid: userId, _token: token });
    const body = JSON.stringify(seal(request, settings, Date.now(), randomBytes(8)));
    // A line kept open would break when a test restarts the service.
    const headers = { 'Content-Type': 'application/json', Connection: 'close' };
    const reply: any = await (await fetch(address + path, { method: 'POST', headers, body })).json();
    const answer = JSON.parse(decrypt(reply.response, settings.aesKey));
    if (reply.result !== 'success') throw Object.assign(new Error(answer.message), answer);
    return answer;
  };

/** Signs a person in without their password, and answers how this person asks. */
export function signInAs(running: RunningService, userId: number) {
  const { db, now, person } = running.service;
  const token = randomBytes(16).toString('hex');
  sql(db, 'INSERT INTO sessions VALUES (?, ?, ?)').run(hashToken(token), userId, now());
  return { ...person(userId)!, token, ask: askAs(running, userId, token) };
}

export type TestPerson = ReturnType<typeof signInAs>;
