/** Verses and quotations that users can write on their pictures. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { api } from '../../endpoints';
import { page, pictureLimits, text, whole } from '../../input';
import { renewIndex } from '../../search';
import { keptEndpoints, keptTables } from './kept';
import { findKnownPhoto, tagsOfPhoto } from './knownPhotos';
import {
  fillLibrary,
  findSentences,
  libraryTables,
  listCategories,
  type Question,
  searched,
  sentenceOfDay,
} from './library';
import { seasonAt, tagsOf, withoutOtherSeasons } from './pictureTags';
import { almanac, startingSentences } from './startingSentences';

function readQuestion(data: RequestData): Question {
  const tags: unknown[] = Array.isArray(data.tags) ? data.tags : [];
  const known = tags.map((entry) => Object(entry) as RequestData).filter(({ tag_name }) => text(tag_name));
  return {
    tags: known.map(({ tag_name, tag_confidence }) => ({
      tag: text(tag_name),
      weight: tag_confidence === 0 ? 0 : whole(tag_confidence) || 1,
    })),
    keyword: text(data.keyword),
    versesOnly: data.poemMode === true,
    ...page(data),
  };
}

/** Returns a well-known verse that suits the season. It changes daily. */
function headlineOf(call: Call) {
  const sentence = sentenceOfDay(call, seasonAt(call.service.now()));
  return sentence ? [{ ...sentence, subject: '每日一句' }] : [];
}

function answerSentences(data: RequestData, call: Call) {
  const question = readQuestion(data);
  const isEverything = question.tags.length === 0 && !question.keyword;
  const found = findSentences(call, question);
  const isAboutNothingKnown = found.length === 0 && question.offset === 0 && !question.keyword;
  return {
    // If no sentence suits what the picture shows, return the most popular ones.
    sentences: isAboutNothingKnown ? findSentences(call, { ...question, tags: [] }) : found,
    hotTags: listCategories(),
    ...(isEverything && { headlines: headlineOf(call) }),
  };
}

export const sentences: Feature = {
  name: 'sentences',
  tables: [libraryTables, keptTables, renewIndex('sentences', ...searched), renewIndex('sentences', ...searched)],
  // Migration functions run only once, so add `fillLibrary` again each time `sentences.json` has changed.
  samples: [fillLibrary, fillLibrary, fillLibrary, fillLibrary, fillLibrary, fillLibrary],
  endpoints: [
    on(api.featureSentences, () => ({ list: startingSentences, taboos: almanac })),

    on(
      api.identify,
      async (data, { service }) => {
        const hour = new Date(service.now() * 1000).getHours();
        const picture = Buffer.from(text(data.imageData), 'base64');
        const seen = await tagsOf(picture, hour).catch(() => {
          throw new Refusal('图片无法识别');
        });
        const photo = await findKnownPhoto(picture);
        const tags = photo ? tagsOfPhoto(photo) : withoutOtherSeasons(seen, service.now());
        return () => ({ tags });
      },
      pictureLimits,
    ),

    on(api.sentences, answerSentences),
    ...keptEndpoints,
  ],
};
