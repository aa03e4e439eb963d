/**
 * Edits that are reported a moment after the last touch of a control, so that a burst of them becomes
 * one step: nudges, sliders, texts. Each document has its own (`Workbench.edits`).
 *
 * Whatever needs the finished document asks for them first with `flush`: saving, "next", undo, another
 * page, a panel that closes. Leaving without saving drops them.
 */
import { keyboard } from '@/platform/keyboard';

export class PendingEdits {
  readonly waiting = new Set<DelayedEdit<any>>();

  /** Also those that wait from then on, as a draft does for the changes. */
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
    /** Milliseconds of rest before the report. */
    private wait: number,
    private edits: PendingEdits,
  ) {}

  reportTo(report: (value: Value) => void): void {
    this.report = report;
  }

  /** Takes the place of a value that waits, and starts the wait anew. */
  set(value: Value): void {
    this.drop();
    this.value = value;
    // Pinyin on its way to becoming characters is no text yet.
    this.timer = setTimeout(() => (keyboard.isComposing() ? this.set(value) : this.flush()), this.wait);
    this.edits.waiting.add(this);
  }

  /** Reports now what waits. */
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
