/**
 * Edits that are reported a moment after the last use of a control, so that quick changes of a slider, a text or a
 * position become one undo step. Each document has its own set (`Workbench.edits`).
 *
 * Whatever needs the finished document calls `flush` first: saving, "next", undo, switching pages, closing a panel.
 * Leaving the editor without saving calls `drop`.
 */
import { keyboard } from '@/platform/keyboard';

export class PendingEdits {
  readonly waiting = new Set<DelayedEdit<any>>();

  /** Reports all waiting edits now, including those that are added during this call. */
  flush = (): void => {
    for (const edit of this.waiting) edit.flush();
  };

  drop = (): void => {
    for (const edit of [...this.waiting]) edit.drop();
  };
}

export class DelayedEdit<Value> {
  private value?: Value;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private report: (value: Value) => void,
    /** How long the control must be idle before the edit is reported, in milliseconds. */
    private wait: number,
    private edits: PendingEdits,
  ) {}

  reportTo(report: (value: Value) => void): void {
    this.report = report;
  }

  /** Replaces the waiting value, which is then reported only by `flush`, however long the control is idle. */
  hold(value: Value): void {
    this.drop();
    this.value = value;
    this.edits.waiting.add(this);
  }

  /** Replaces the waiting value and restarts the delay. */
  set(value: Value): void {
    this.hold(value);
    // Pinyin that the keyboard is still converting to Chinese characters isn't text yet.
    this.timer = setTimeout(() => (keyboard.isComposing() ? this.set(value) : this.flush()), this.wait);
  }

  /** Reports the waiting value immediately. */
  flush = (): void => {
    if (!this.edits.waiting.has(this)) return;
    this.drop();
    this.report(this.value as Value);
  };

  drop = (): void => {
    clearTimeout(this.timer);
    this.edits.waiting.delete(this);
  };
}
