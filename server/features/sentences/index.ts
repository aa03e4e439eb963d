/** Sentences to write on pictures. */
import { type Feature, on, Refusal } from '../../contracts';
import { api } from '../../endpoints';
import { page, pictureLimits, text } from '../../input';
import { findSentences } from './findSentences';
import { tagsOf } from './pictureTags';
import { almanac, startingSentences } from './startingSentences';

export const sentences: Feature = {
  name: 'sentences',
  endpoints: [
    on(api.featureSentences, () => ({ list: startingSentences, taboos: almanac })),

    on(
      api.identify,
      async (data, { service }) => {
        const hour = new Date(service.now() * 1000).getHours();
        const tags = await tagsOf(Buffer.from(text(data.imageData), 'base64'), hour).catch(() => {
          throw new Refusal('图片无法识别');
        });
        return { tags };
      },
      pictureLimits,
    ),

    on(api.sentences, (data) => {
      const { limit, offset } = page(data);
      return { sentences: findSentences(data.tags, text(data.keyword)).slice(offset, offset + limit) };
    }),
  ],
};
