/**
 * The browser's database, which holds all that the app keeps there. `public/files-worker.js` reads the
 * store "files" too, by the same names.
 */
import { ForbiddenStorage } from './failures';

type StoreName = 'keyValue' | 'files' | 'album';

let opened: Promise<IDBDatabase> | undefined;

/** Some browsers don't answer. The app then goes on as one that can't keep anything, until they do. */
const PATIENCE = 5000;

/** Some browsers say it by the name of the failure, others in their words. */
function explain(failure: DOMException | null): Error | null {
  const isForbidden = failure?.name === 'SecurityError' || /denied/i.test(failure?.message ?? '');
  return isForbidden ? new ForbiddenStorage(failure?.message) : failure;
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('The browser does not open its database')), PATIENCE);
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
 * Works on one store as one step: all of it lands or nothing. Steps on a store run in the order in
 * which they were called. `work` may wait for nothing but the store's own answers.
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
    transaction.onabort = () => reject(transaction.error ?? new Error('The browser could not keep the data'));
  });
  landed.catch(() => undefined);
  let result: Result;
  try {
    result = await work(transaction.objectStore(name));
  } catch (failure) {
    // A failed request has ended the transaction already.
    if (!transaction.error) transaction.abort();
    throw failure;
  }
  if (mode !== 'readonly') await landed;
  return result;
}
