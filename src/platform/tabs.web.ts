import type { Tabs } from './contracts';

/** Pages that didn't come over a safe line have none. */
const locks = navigator.locks as LockManager | undefined;

/** Earlier apps kept the open screens alone: after an update they are still found. */
const keyOf = (name: string) => (name === 'screens' ? 'quillet-tab' : `quillet-tab-${name}`);

/** What a tab holds as long as it is open. */
const placeLock = 'place ';

function take(manager: LockManager, place = 0): Promise<number> {
  return new Promise((resolve, reject) => {
    const hold = (lock: Lock | null) => {
      resolve(lock ? place : take(manager, place + 1));
      return lock ? new Promise(() => undefined) : undefined;
    };
    manager.request(placeLock + place, { ifAvailable: true }, hold).catch(reject);
  });
}

let taken: Promise<number> | undefined;

export const tabs: Tabs = {
  exclusively: <Result>(name: string, step: () => Promise<Result>) =>
    locks ? (locks.request(name, step) as Promise<Result>) : step(),
  place: () => (taken ??= locks ? take(locks) : Promise.resolve(0)),
  async openPlaces() {
    const { held = [] } = (await locks?.query()) ?? {};
    const places = held.filter(({ name }) => name?.startsWith(placeLock));
    return places.map(({ name }) => Number(name!.slice(placeLock.length)));
  },
  keep(name, text) {
    try {
      sessionStorage.setItem(keyOf(name), text);
    } catch {
      // Full or forbidden: the tab begins anew.
    }
  },
  kept(name) {
    try {
      return sessionStorage.getItem(keyOf(name));
    } catch {
      return null;
    }
  },
  forget(name) {
    try {
      sessionStorage.removeItem(keyOf(name));
    } catch {
      // Nothing was kept there.
    }
  },
};
