/** The lines of the almanac: what a day is good for, and what to avoid. Each stamp has the one after the last. */
import { useEffect, useRef } from 'react';

import { requestFeatureSentences } from '@/models/featureSentences';
import { Config } from '@/services/Config';

export interface AlmanacLine {
  /** 1: to avoid. */
  type?: number;
  content: string;
}

interface AlmanacEntry {
  taboo0?: AlmanacLine;
  taboo1?: AlmanacLine;
}

/** None while no almanac has come from the service. */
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

/** Asks once for a stamp that needs a line and has none. */
export function useAlmanacLine(isNeeded: boolean, onChange: (change: { taboo: AlmanacLine }) => void): void {
  const hasAsked = useRef(false);
  useEffect(() => {
    if (!isNeeded || hasAsked.current) return;
    hasAsked.current = true;
    void nextAlmanacLine().then((line) => line && onChange({ taboo: line }));
  }, [isNeeded, onChange]);
}
