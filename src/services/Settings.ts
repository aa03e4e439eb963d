/** Small local settings: any JSON value by key, stored with the time when it was written. */
import { jsonStore } from './jsonStore';
import { tidyAnswer } from './tidyAnswer';

interface StoredSetting<Value> {
  /** When the setting was written, in milliseconds. */
  create_at: number;
  content: Value;
}

const stamped = <Value>(content: Value): StoredSetting<Value> => ({ create_at: Date.now(), content });

export class Settings {
  /**
   * Returns a setting, or null if its key was never written. Stored values of 0, false or "" are returned unchanged.
   */
  static async getItem<Value = any>(key: string): Promise<Value | null> {
    const setting = await jsonStore.get<StoredSetting<Value>>(`settings-${key}`);
    return setting?.content ?? null;
  }

  /**
   * Returns a stored response of the service. Earlier versions stored responses before their field types were
   * converted, so they are converted here.
   */
  static async getAnswer<Value>(key: string): Promise<Value | null> {
    return tidyAnswer(await Settings.getItem<Value>(key));
  }

  static setItem(key: string, content: unknown): Promise<void> {
    return jsonStore.set(`settings-${key}`, stamped(content));
  }

  static removeItem(key: string): Promise<void> {
    return jsonStore.remove(`settings-${key}`);
  }

  /** Changes a stored value atomically: see `jsonStore.update`. */
  static async updateItem<Value>(key: string, change: (stored: Value | null) => Value): Promise<Value> {
    const setting = await jsonStore.update<StoredSetting<Value>>(`settings-${key}`, (stored) =>
      stamped(change(stored?.content ?? null)),
    );
    return setting.content;
  }
}
