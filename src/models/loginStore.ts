/**
 * The signed-in user's record between two runs of the app: the sign-in token lies in the secure store,
 * the rest among the settings. Each part names the user, so parts of two people never come together.
 */
import type { LoginRecord } from '@/api/people';
import { inTurn } from '@/platform/promises';
import { secrets } from '@/platform/secrets';
import { Constants } from '@/services/Constants';
import { Settings } from '@/services/Settings';

const recordKey = Constants.storage_login;
const tokenKey = 'login-token';

interface StoredToken {
  userId: number;
  token: string;
}

/** The server sends the id under either name. */
export const idOf = ({ userid, user_id }: Partial<LoginRecord>) => userid || user_id || 0;

const inOrder = <Result>(step: () => Promise<Result>) => inTurn('login', step);

function keepToken(record: LoginRecord): Promise<void> {
  const secret: StoredToken = { userId: idOf(record), token: record.token };
  return secrets.setItem(tokenKey, JSON.stringify(secret));
}

const keepRest = ({ token, ...rest }: LoginRecord) => Settings.setItem(recordKey, rest);

const write = (record: LoginRecord) => Promise.all([keepRest(record), keepToken(record)]);

/** Earlier versions kept the token in the record. It leaves there once it is safe in its new place. */
async function moveToken(record: LoginRecord): Promise<void> {
  await keepToken(record);
  await keepRest(record);
}

async function read(): Promise<LoginRecord | null> {
  const record = await Settings.getAnswer<LoginRecord | ''>(recordKey);
  if (!record) return null;
  if (record.token) {
    await moveToken(record).catch(() => undefined);
    return record;
  }
  const secret: StoredToken | null = JSON.parse((await secrets.getItem(tokenKey)) ?? 'null');
  return secret?.token && secret.userId === idOf(record) ? { ...record, token: secret.token } : null;
}

export const loginStore = {
  /** Null when nobody is signed in. */
  read: () => inOrder(read),

  /** Who has come in place of this user in another tab: null for nobody, undefined when all is as it was. */
  readSuccessor: (userId: number) =>
    inOrder(async () => {
      const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
      if (stored === '') return null;
      return stored && idOf(stored) !== userId ? ((await read()) ?? undefined) : undefined;
    }),

  write: (record: LoginRecord) => inOrder(() => write(record)),

  /** Keeps what has changed, unless somebody has signed out or in in another tab meanwhile. */
  refresh: (record: LoginRecord) =>
    inOrder(async () => {
      const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
      if (stored === null || (stored && idOf(stored) === idOf(record))) await write(record);
    }),

  /** Forgets this user; somebody else may have signed in in another tab by now. */
  clear: (userId: number) =>
    inOrder(async () => {
      const stored = await Settings.getAnswer<LoginRecord | ''>(recordKey);
      if (userId && stored && idOf(stored) !== userId) return;
      await Promise.all([Settings.setItem(recordKey, ''), secrets.removeItem(tokenKey)]);
    }),
};
