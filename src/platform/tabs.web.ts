import type { Tabs } from './contracts';

/** The browser's Web Locks. Undefined on pages without HTTPS. */
const locks = navigator.locks as LockManager | undefined;

/**
 * Returns the key in `sessionStorage`. The list of open screens has a shorter key, under which earlier versions of the
 * app stored it, so that it is still found after an update.
 */
const keyOf = (name: string) => (name === 'screens' ? 'quillet-tab' : `quillet-tab-${name}`);

/**
 * The name of the lock that each open tab holds, followed by the number of the tab. It must not change: tabs that still
 * run an earlier version of the app hold locks with this name.
 */
const numberLock = 'place ';

const hold = (manager: LockManager, name: string) =>
  new Promise<(() => void) | null>((resolve, reject) => {
    const keep = (lock: Lock | null) => (lock ? new Promise<void>((release) => resolve(release)) : resolve(null));
    manager.request(name, { ifAvailable: true }, keep).catch(reject);
  });

const take = async (manager: LockManager, number = 0): Promise<number> =>
  (await hold(manager, numberLock + number)) ? number : take(manager, number + 1);

let taken: Promise<number> | undefined;

export const tabs: Tabs = {
  exclusively: <Result>(name: string, step: () => Promise<Result>) =>
    locks ? (locks.request(name, step) as Promise<Result>) : step(),
  async hold(name) {
    const free = () => undefined;
    // Browsers that block cookies refuse locks too. The user must be able to publish works there.
    return locks ? hold(locks, name).catch(() => free) : free;
  },
  number: () => (taken ??= locks ? take(locks) : Promise.resolve(0)),
  async openNumbers() {
    const { held = [] } = (await locks?.query()) ?? {};
    const open = held.filter(({ name }) => name?.startsWith(numberLock));
    return open.map(({ name }) => Number(name!.slice(numberLock.length)));
  },
  keep(name, text) {
    try {
      sessionStorage.setItem(keyOf(name), text);
    } catch {
      // If `sessionStorage` is full or disabled, the tab starts afresh after a reload.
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
      // If `sessionStorage` is disabled, there is nothing to remove.
    }
  },
};
