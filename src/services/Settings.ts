/** The app's small local state: any JSON value by key, kept with the time of its writing. */
import { jsonStore } from './jsonStore';
import { tidyAnswer } from './tidyAnswer';

interface StoredSetting<Value> {
  /** Milliseconds. */
  create_at: number;
  content: Value;
}

const stamped = <Value>(content: Value): StoredSetting<Value> => ({ create_at: Date.now(), content });

export class Settings {
  /** Null when the key was never written; a value of 0, false or "" comes back as it is. */
  static async getItem<Value = any>(key: string): Promise<Value | null> {
    const setting = await jsonStore.get<StoredSetting<Value>>(`settings-${key}`);
    return setting?.content ?? null;
  }

  /** What a server has answered, kept as it came by versions that didn't tidy it. */
  static async getAnswer<Value>(key: string): Promise<Value | null> {
    return tidyAnswer(await Settings.getItem<Value>(key));
  }

  static setItem(key: string, content: unknown): Promise<void> {
    return jsonStore.set(`settings-${key}`, stamped(content));
  }

  static removeItem(key: string): Promise<void> {
    return jsonStore.remove(`settings-${key}`);
  }

  /** Changes a stored value as one step: see `jsonStore.update`. */
  static async updateItem<Value>(key: string, change: (stored: Value | null) => Value): Promise<Value> {
    const setting = await jsonStore.update<StoredSetting<Value>>(`settings-${key}`, (stored) =>
      stamped(change(stored?.content ?? null)),
    );
    return setting.content;
  }
}
