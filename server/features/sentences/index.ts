/** Sentences to write on pictures. */
import { type Feature, on } from '../../contracts';
import { api } from '../../endpoints';
import { almanac, startingSentences } from './startingSentences';

export const sentences: Feature = {
  name: 'sentences',
  endpoints: [
    on(api.featureSentences, () => ({ list: startingSentences, taboos: almanac })),
  ],
};
