/**
 * Stores the signed-in user's record between two runs of the app: the token in the secure storage, everything else in
 * the settings. Both parts contain the user's id, so that the parts of two users are never combined.
 */
import type { LoginRecord } from '@/api/people';
import { inTurn } from '@/platform/promises';
import { secrets } from '@/platform/secrets';
import { storeNoted, takeNoted } from '@/services/closingNotes';
import { Constants } from '@/services/Constants';
import { Settings } from '@/services/Settings';

const recordKey = Constants.storage_login;
const tokenKey = 'login-token';
/** The key of the token of the user who has signed out, until their stored record has been removed. */
const endedKey = 'ended-login-token';

interface StoredToken {
  userId: number;
  token: string;
}

/** Returns the id of a login record. Some servers send it as `userid`, others as `user_id`. */
export const idOf = ({ userid, user_id }: Partial<LoginRecord>) => userid || user_id || 0;

const inOrder = <Result>(step: () => Promise<Result>) => inTurn('login', step);

function keepToken(record: LoginRecord): Promise<void> {
  const secret: StoredToken = { userId: idOf(record), token: record.token };
  return secrets.setItem(tokenKey, JSON.stringify(secret));
}

const keepRest = ({ token, ...rest }: LoginRecord) => Settings.setItem(recordKey, rest);

const write = (record: LoginRecord) => Promise.all([keepRest(record), keepToken(record)]);

/** Earlier versions stored the token in the record. It is only removed there once the secure storage has it. */
async function moveToken(record: LoginRecord): Promise<void> {
  await keepToken(record);
  await keepRest(record);
}

async function remove(): Promise<void> {
  await Promise.all([Settings.setItem(recordKey, ''), secrets.removeItem(tokenKey)]);
  await secrets.removeItem(endedKey);
}

async function read(): Promise<LoginRecord | null> {
  const [login, ended] = await Promise.all([readParts(), secrets.getItem(endedKey)]);
  if (!ended || (login && login.token !== ended)) return login;
  // The app was closed before the record and the token were removed.
  await remove();
  return null;
}

async function readParts(): Promise<LoginRecord | null> {
  const record = await Settings.getAnswer<LoginRecord | ''>(recordKey);
  if (!record) return null;
  if (record.token) {
    await moveToken(record).catch(() => undefined);
    return record;
  }
  const secret: StoredToken | null = JSON.parse((await secrets.getItem(tokenKey)) ?? 'null');
  return secret?.token && secret.userId === idOf(record) ? { ...record, token: secret.token } : null;
}

/** Stores the changed record, unless the user was changed in another browser tab meanwhile. */
async function refresh(record: LoginRecord): Promise<void> {
  const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
  if (stored === null || (stored && idOf(stored) === idOf(record))) await write(record);
}

const changes = { write, refresh };
const notes = 'login';

/** Stores a record. If a browser page is reloaded before the record is written, the app stores it after the reload. */
const store = (kind: keyof typeof changes, record: LoginRecord) =>
  storeNoted(notes, [kind, record], () => inOrder<unknown>(() => changes[kind](record)));

for (const [kind, record] of takeNoted<Parameters<typeof store>>(notes)) store(kind, record).catch(() => undefined);

export const loginStore = {
  /** Reads the stored record of the signed-in user. Resolves with null if nobody is signed in. */
  read: () => inOrder(read),

  /**
   * Returns the user who has signed in in another browser tab since: null if that tab signed out, undefined if nothing
   * has changed.
   */
  readSuccessor: (userId: number) =>
    inOrder(async () => {
      const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
      if (stored === '') return null;
      return stored && idOf(stored) !== userId ? ((await read()) ?? undefined) : undefined;
    }),

  write: (record: LoginRecord) => store('write', record),

  refresh: (record: LoginRecord) => store('refresh', record),

  /**
   * Removes the stored record of this user. If another user has signed in in another browser tab meanwhile, the record
   * of that user stays. The session `token` isn't restored any more, even if the app is closed right afterwards.
   */
  clear(userId: number, token: string | null): Promise<void> {
    if (token) secrets.setNow(endedKey, token);
    return inOrder(async () => {
      const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
      if (userId && stored && idOf(stored) !== userId) await secrets.removeItem(endedKey);
      else await remove();
    });
  },
};
