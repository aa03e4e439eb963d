/**
 * The IndexedDB database in which browsers store all data of the app. `public/files-worker.js` also reads its store
 * "files", using the same names.
 */
import { ForbiddenStorage } from './failures';

type StoreName = 'keyValue' | 'files' | 'album';

let opened: Promise<IDBDatabase> | undefined;

/**
 * How long to wait for the database to open, in milliseconds. Some browsers never respond. The app then works without
 * storage until they do.
 */
const PATIENCE = 5000;

/**
 * Returns a `ForbiddenStorage` error if the user has disabled storage. Some browsers report this by the name of the
 * error, others only in its message.
 */
function explain(failure: DOMException | null): Error | null {
  const isForbidden = failure?.name === 'SecurityError' || /denied/i.test(failure?.message ?? '');
  return isForbidden ? new ForbiddenStorage(failure?.message) : failure;
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('The browser did not open its database in time')), PATIENCE);
    let request: IDBOpenDBRequest;
    try {
      request = indexedDB.open('quillet', 1);
    } catch (failure) {
      return reject(explain(failure as DOMException));
    }
    request.onupgradeneeded = () => {
      request.result.createObjectStore('keyValue');
      request.result.createObjectStore('files');
      request.result.createObjectStore('album', { keyPath: 'order', autoIncrement: true });
    };
    request.onsuccess = () => {
      const forget = () => (opened = undefined);
      request.result.onclose = forget;
      request.result.onversionchange = () => {
        request.result.close();
        forget();
      };
      opened = Promise.resolve(request.result);
      resolve(request.result);
    };
    request.onerror = () => {
      opened = undefined;
      reject(explain(request.error));
    };
  });
}

export function answer<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/**
 * Runs `work` on one store in a single transaction, so that either all of its changes are saved or none. Transactions
 * on the same store run in the order of the calls. `work` may only wait for requests to this store.
 */
export async function onStore<Result>(
  name: StoreName,
  mode: IDBTransactionMode,
  work: (store: IDBObjectStore) => Promise<Result>,
): Promise<Result> {
  const database = await (opened ??= open());
  const transaction = database.transaction(name, mode);
  const landed = new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error('The browser could not store the data'));
  });
  landed.catch(() => undefined);
  let result: Result;
  try {
    result = await work(transaction.objectStore(name));
  } catch (failure) {
    // Aborts the transaction, unless a failed request has already done so.
    if (!transaction.error) transaction.abort();
    throw failure;
  }
  if (mode !== 'readonly') await landed;
  return result;
}
