/**
 * What the browser's main thread did, from its own records. Figures are processor time, which other
 * programs on the machine lengthen less than the time on the clock.
 */
import type { Page } from 'playwright-core';

interface TraceEvent {
  name: string;
  /** Microseconds. */
  ts: number;
  dur?: number;
  /** The processor's part of `dur`. */
  tdur?: number;
  pid: number;
  tid: number;
  args: { data?: { type?: string } };
}

const timeline = 'disabled-by-default-devtools.timeline';

/** The records of the page's main thread while the action ran, in their order. */
export async function recordWork(page: Page, action: () => Promise<void>): Promise<TraceEvent[]> {
  const browser = await page.context().newCDPSession(page);
  const events: TraceEvent[] = [];
  browser.on('Tracing.dataCollected', ({ value }) => void events.push(...(value as unknown as TraceEvent[])));
  await browser.send('Tracing.start', { traceConfig: { includedCategories: ['devtools.timeline', timeline] } });
  // Tells which of the browser's threads is the page's.
  await page.evaluate(() => console.timeStamp('here'));
  await action();
  const complete = new Promise((resolve) => browser.once('Tracing.tracingComplete', resolve));
  await browser.send('Tracing.end');
  await complete;
  await browser.detach();
  const { pid, tid } = events.find(({ name }) => name === 'TimeStamp')!;
  return events.filter((event) => event.pid === pid && event.tid === tid).sort((one, other) => one.ts - other.ts);
}

/** Milliseconds of all events of a name between the given times, each with what it calls. */
function sum(events: TraceEvent[], name: string, times: number[]): number[] {
  const sums = times.map(() => 0);
  let [period, end] = [-1, 0];
  for (const event of events) {
    if (event.name !== name || event.ts < end) continue;
    end = event.ts + (event.dur ?? 0);
    while (times[period + 1] <= event.ts) period++;
    if (period >= 0) sums[period] += (event.tdur ?? event.dur ?? 0) / 1000;
  }
  return sums;
}

/** The scripts that each event of a type set off. */
export function scriptOfEvents(events: TraceEvent[], type: string): number[] {
  const dispatched = events.filter(({ name, args }) => name === 'EventDispatch' && args.data?.type === type);
  return sum(
    events,
    'FunctionCall',
    dispatched.map(({ ts }) => ts),
  );
}

/** All that the main thread did for each picture that it handed to the screen. */
export function workOfFrames(events: TraceEvent[]): number[] {
  const frames = events.filter(({ name }) => name === 'Commit');
  return sum(
    events,
    'RunTask',
    frames.map(({ ts }) => ts),
  );
}

/** Bytes of scripts and their data, without what is no longer needed. */
export async function scriptMemory(page: Page): Promise<number> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  await browser.detach();
  return usedSize;
}
