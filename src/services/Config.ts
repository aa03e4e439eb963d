/** Settings with default values, and a few values that are lost when the app closes. */
import { Settings } from './Settings';

export interface WaterMarkSettings {
  enabled: boolean;
  username?: string;
  signature?: string;
  /** The number of the watermark's style. */
  type: number;
}

/**
 * The signed-in user, whose name appears in the watermark. `User` keeps its id and name after signing out, and the next
 * user must not sign pictures with them.
 */
export const owner = () => (User.isLogin ? User : { userid: 0, username: '' });
const waterMarkKey = () => `waterMark-${owner().userid}`;

export const Config = {
  /** The index of the last shown "taboo" line of the almanac. Each new stamp shows the next line. */
  tabooIdx: -1,

  /** Events that happen only once, such as hints: the time when each was marked as done, in milliseconds. */
  statusKeys: {} as Record<string, number>,

  setItem(key: string, value: unknown): Promise<void> {
    return Settings.setItem(key, value);
  },

  /**
   * Returns the fallback also if the stored value is 0, false or "". `Settings.getItem` returns such values unchanged.
   */
  async getItem<Value = any>(key: string, fallback?: Value | null): Promise<Value | null> {
    return (await Settings.getItem<Value>(key)) || (fallback ?? null);
  },

  setWaterMark(settings: WaterMarkSettings): Promise<void> {
    return Config.setItem(waterMarkKey(), settings);
  },

  async getWaterMark(): Promise<WaterMarkSettings> {
    const fallback = { enabled: true, username: owner().username, type: 1 };
    const stored = await Config.getItem<WaterMarkSettings>(waterMarkKey()).catch(() => null);
    if (!stored) return fallback;
    return Number(stored.type) === 1 ? { ...stored, type: 1 } : stored;
  },

  addUserToBlacklist(userId: number | string): void {
    Settings.updateItem<(number | string)[]>('blacklist', (stored) => {
      const blocked = stored ?? [];
      return blocked.some((id) => String(id) === String(userId)) ? blocked : [...blocked, userId];
    }).catch(() => undefined);
  },

  getBlacklist(): Promise<(number | string)[] | null> {
    return Config.getItem('blacklist');
  },

  isStartDiscover: () => Promise.resolve(true),

  /** Marks the key as done, and returns whether it was already marked. */
  checkStatus(key: string): boolean {
    if (Config.statusKeys[key]) return true;
    Config.setStatus(key);
    return false;
  },

  setStatus(key: string): void {
    Config.statusKeys[key] = Date.now();
  },

  getStatusKeys(): void {
    Settings.getItem<Record<string, number>>('status-keys').then(
      (stored) => {
        if (stored) Config.statusKeys = stored;
      },
      () => undefined,
    );
  },
};
