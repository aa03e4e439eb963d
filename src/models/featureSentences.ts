/**
 * The featured sentences, with which new pictures start, and the lines of the almanac. The latest response is stored,
 * so that they are available immediately the next time.
 */
import type { SentenceRecord } from '@/api/sentences';
import { wait } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

import { ask } from './ask';

/** Used if a sentence is needed and none is available. */
export const fallbackSentence: SentenceRecord & { county: string; type: string } = {
  id: 10,
  content: '月落乌啼霜满天，\n江枫渔火对愁眠。\n姑苏城外寒山寺，\n夜半钟声到客船。',
  author: '张继',
  source: '枫桥夜泊',
  county: '',
  type: 'feature',
};

let request: Promise<void> | undefined;

/** Requests and stores the sentences once per run of the app. After an error the next call tries again. */
export function requestFeatureSentences(): Promise<void> {
  request ??= refresh().catch(() => {
    request = undefined;
  });
  return request;
}

async function refresh() {
  const { list, taboos } = await ask(API.featureSentences);
  await Promise.all([Settings.setItem('feature-sentences', list), Settings.setItem('taboos', taboos)]);
}

const readList = () => Settings.getAnswer<SentenceRecord[]>('feature-sentences').catch(() => null);

/** How long to wait for the first response, in milliseconds. */
const patience = 500;

/** Returns a random featured sentence. */
export async function pickFeatureSentence(): Promise<SentenceRecord> {
  let list = await readList();
  if (!list) {
    await Promise.race([requestFeatureSentences(), wait(patience)]);
    list = await readList();
  }
  return list?.[Math.floor(Math.random() * list.length)] ?? fallbackSentence;
}
