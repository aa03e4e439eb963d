/** The app's configuration: settings with defaults, and a few values that last as long as the app runs. */
import { Settings } from './Settings';

export interface WaterMarkSettings {
  enabled: boolean;
  username?: string;
  signature?: string;
  /** The watermark's style. */
  type: number;
}

/** The model keeps id and name after a sign-out; the next person must not sign pictures with them. */
export const owner = () => (User.isLogin ? User : { userid: 0, username: '' });
const waterMarkKey = () => `waterMark-${owner().userid}`;

export const Config = {
  /** Index of the almanac's "taboo" line shown last; successive stamps show successive lines. */
  tabooIdx: -1,

  /** When a thing that happens once was marked as done, in milliseconds. */
  statusKeys: {} as Record<string, number>,

  setItem(key: string, value: unknown): Promise<void> {
    return Settings.setItem(key, value);
  },

  /** A stored 0, false or "" counts as nothing stored; `Settings.getItem` gives them back. */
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

  /** Whether the key was marked before; marks it. */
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
