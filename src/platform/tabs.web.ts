import type { Tabs } from './contracts';

/** Pages that didn't come over a safe line have none. */
const locks = navigator.locks as LockManager | undefined;

/** Earlier apps kept the open screens alone: after an update they are still found. */
const keyOf = (name: string) => (name === 'screens' ? 'quillet-tab' : `quillet-tab-${name}`);

/** What a tab holds as long as it is open. */
const placeLock = 'place ';

const hold = (manager: LockManager, name: string) =>
  new Promise<(() => void) | null>((resolve, reject) => {
    const keep = (lock: Lock | null) => (lock ? new Promise<void>((release) => resolve(release)) : resolve(null));
    manager.request(name, { ifAvailable: true }, keep).catch(reject);
  });

const take = async (manager: LockManager, place = 0): Promise<number> =>
  (await hold(manager, placeLock + place)) ? place : take(manager, place + 1);

let taken: Promise<number> | undefined;

export const tabs: Tabs = {
  exclusively: <Result>(name: string, step: () => Promise<Result>) =>
    locks ? (locks.request(name, step) as Promise<Result>) : step(),
  hold: async (name) => (locks ? hold(locks, name) : () => undefined),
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
