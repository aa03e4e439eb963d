/**
 * The lines of the almanac, which say what a day is good for (宜) and what to avoid (忌). Each new stamp gets the next
 * line.
 */
import { useEffect, useRef } from 'react';

import { requestFeatureSentences } from '@/models/featureSentences';
import { Config } from '@/services/Config';

export interface AlmanacLine {
  /** 0 for a line that recommends something (宜), 1 for a line that says what to avoid (忌). */
  type?: number;
  content: string;
}

interface AlmanacEntry {
  taboo0?: AlmanacLine;
  taboo1?: AlmanacLine;
}

/** Returns the stored almanac, or an empty list if it hasn't been downloaded yet. */
export async function readAlmanac(): Promise<AlmanacLine[]> {
  const entries = await Config.getItem<AlmanacEntry[]>('taboos').catch(() => null);
  if (!entries?.[0]?.taboo0) return [];
  return entries.flatMap(({ taboo0, taboo1 }) => [taboo0, taboo1]).filter((line) => line !== undefined);
}

export async function nextAlmanacLine(): Promise<AlmanacLine | undefined> {
  let lines = await readAlmanac();
  if (lines.length === 0) lines = await requestFeatureSentences().then(readAlmanac);
  if (lines.length === 0) return undefined;
  Config.tabooIdx = Config.tabooIdx + 1 < lines.length ? Config.tabooIdx + 1 : 0;
  return lines[Config.tabooIdx];
}

/** Requests an almanac line for a stamp that needs one. Sends only one request per stamp. */
export function useAlmanacLine(isNeeded: boolean, onChange: (change: { taboo: AlmanacLine }) => void): void {
  const hasAsked = useRef(false);
  useEffect(() => {
    if (!isNeeded || hasAsked.current) return;
    hasAsked.current = true;
    void nextAlmanacLine().then((line) => line && onChange({ taboo: line }));
  }, [isNeeded, onChange]);
}
