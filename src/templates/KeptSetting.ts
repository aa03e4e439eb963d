/**
 * A value of the settings store that is read when it is first asked for and then held. Reading it is
 * synchronous for its users: until it has arrived they get nothing.
 *
 * A change made before that is applied at once, and once more to what was stored: neither is lost. When
 * the store can't be read nothing is written either.
 */
import { Settings } from '@/services/Settings';

interface Options<Value> {
  /** Makes the held value from the stored one. */
  read?: (stored: any) => Value;
  write?: (key: string, value: Value) => Promise<unknown>;
}

export class KeptSetting<Value> {
  private held?: Value;
  private isRead = false;
  private reading = false;
  private early: ((value?: Value) => Value)[] = [];

  constructor(
    private key: string,
    private options: Options<Value> = {},
  ) {}

  get(): Value | undefined {
    if (!this.isRead) this.load();
    return this.held;
  }

  change(step: (value?: Value) => Value): void {
    this.held = step(this.held);
    if (this.isRead) {
      this.store();
    } else {
      this.early.push(step);
      this.load();
    }
  }

  private async load() {
    if (this.reading) return;
    this.reading = true;
    try {
      const stored = await Settings.getItem(this.key);
      const { early } = this;
      if (stored === null && early.length === 0) return;
      const value = stored === null ? undefined : (this.options.read?.(stored) ?? stored);
      this.held = early.reduce<Value | undefined>((result, step) => step(result), value);
      this.isRead = true;
      this.early = [];
      if (early.length > 0) this.store();
    } catch {
      // The next one who asks tries again.
    } finally {
      this.reading = false;
    }
  }

  private store() {
    const write = this.options.write ?? Settings.setItem;
    write(this.key, this.held as Value).catch(() => undefined);
  }
}
