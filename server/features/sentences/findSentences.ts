import type { SentenceRecord } from '@/api/sentences';

import { verses } from '../../samples/verses';
import { sentenceOf } from './startingSentences';

const all: SentenceRecord[] = verses.map((verse, place) => ({ id: place + 1, ...sentenceOf(verse) }));

/** By name, with how much each counts. A request may hold anything. */
function weightsOf(tags: unknown): Map<string, number> {
  const known = Array.isArray(tags) ? tags.filter((tag) => typeof tag?.tag_name === 'string') : [];
  return new Map(known.map((tag) => [tag.tag_name, Number(tag.tag_confidence) || 1]));
}

/** Those with the keyword in them, or all; what suits the tags best comes first. */
export function findSentences(tags: unknown, keyword: string): SentenceRecord[] {
  const weights = weightsOf(tags);
  const weightOf = (sentence: SentenceRecord) =>
    sentence.tags!.split(',').reduce((sum, tag) => sum + (weights.get(tag) ?? 0), 0);
  return all
    .filter(({ content, author, source, tags: own }) => `${content} ${author} ${source} ${own}`.includes(keyword))
    .sort((one, other) => weightOf(other) - weightOf(one));
}
