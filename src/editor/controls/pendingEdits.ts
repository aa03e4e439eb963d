/**
 * Edits that are reported a moment after the last touch of a control, so that a burst of them becomes
 * one step: nudges, sliders, texts.
 *
 * Whatever needs the finished document asks for them first with `flushEdits`: saving, "next", undo,
 * another page, a panel that closes. Leaving without saving drops them with `dropEdits`.
 */
import { useEffect, useLayoutEffect, useState } from 'react';

import { keyboard } from '@/platform/keyboard';

const pending = new Set<DelayedEdit<any>>();

export class DelayedEdit<Value> {
  private value?: Value;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private report: (value: Value) => void,
    /** Milliseconds of rest before the report. */
    private wait: number,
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
    pending.add(this);
  }

  /** Reports now what waits. */
  flush = (): void => {
    if (!pending.has(this)) return;
    this.drop();
    this.report(this.value as Value);
  };

  drop = (): void => {
    clearTimeout(this.timer);
    pending.delete(this);
  };
}

export function flushEdits(): void {
  for (const edit of [...pending]) edit.flush();
}

export function dropEdits(): void {
  for (const edit of [...pending]) edit.drop();
}

/**
 * A control's delayed report. What waits is reported when the control goes away, and by its `flush`
 * wherever the control knows that the user has finished, such as on blur.
 *
 *     const finish = useDelayedEdit((text: string) => onChange({ [name]: text }, true), 1000);
 *     finish.set(text);
 */
export function useDelayedEdit<Value>(report: (value: Value) => void, wait: number): DelayedEdit<Value> {
  const [edit] = useState(() => new DelayedEdit(report, wait));
  useLayoutEffect(() => edit.reportTo(report));
  useEffect(() => edit.flush, [edit]);
  return edit;
}
