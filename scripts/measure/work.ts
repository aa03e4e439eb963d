/**
 * Reads the work of the browser's main thread from its trace events. The results are processor time, which other
 * programs on the machine affect less than elapsed time.
 */
import type { Page } from 'playwright-core';

interface TraceEvent {
  name: string;
  /** The start time of the event, in microseconds. */
  ts: number;
  dur?: number;
  /** The processor time that the event took within its duration `dur`, in microseconds. */
  tdur?: number;
  pid: number;
  tid: number;
  args: { data?: { type?: string } };
}

const timeline = 'disabled-by-default-devtools.timeline';

/** Returns the trace events of the page's main thread during the action, in order. */
export async function recordWork(page: Page, action: () => Promise<void>): Promise<TraceEvent[]> {
  const browser = await page.context().newCDPSession(page);
  const events: TraceEvent[] = [];
  browser.on('Tracing.dataCollected', ({ value }) => void events.push(...(value as unknown as TraceEvent[])));
  await browser.send('Tracing.start', { traceConfig: { includedCategories: ['devtools.timeline', timeline] } });
  // This event identifies the page's thread among all threads of the browser.
  await page.evaluate(() => console.timeStamp('here'));
  await action();
  const complete = new Promise((resolve) => browser.once('Tracing.tracingComplete', resolve));
  await browser.send('Tracing.end');
  await complete;
  await browser.detach();
  const { pid, tid } = events.find(({ name }) => name === 'TimeStamp')!;
  return events.filter((event) => event.pid === pid && event.tid === tid).sort((one, other) => one.ts - other.ts);
}

/**
 * Returns the total duration of all events of one name between the given times, including nested events, in
 * milliseconds.
 */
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

/** Returns the script time that each event of a type caused. */
export function scriptOfEvents(events: TraceEvent[], type: string): number[] {
  const dispatched = events.filter(({ name, args }) => name === 'EventDispatch' && args.data?.type === type);
  return sum(
    events,
    'FunctionCall',
    dispatched.map(({ ts }) => ts),
  );
}

/** Returns the time that the main thread needed for each frame. */
export function workOfFrames(events: TraceEvent[]): number[] {
  const frames = events.filter(({ name }) => name === 'Commit');
  return sum(
    events,
    'RunTask',
    frames.map(({ ts }) => ts),
  );
}

/** Returns the used JavaScript heap after a garbage collection, in bytes. */
export async function scriptMemory(page: Page): Promise<number> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  await browser.detach();
  return usedSize;
}
