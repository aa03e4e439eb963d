/** Photos that people may make their pictures from. */
import { createHash } from 'node:crypto';

import type { LibraryPhoto } from '@/services/endpointTable';

import { type Feature, on, type Viewer } from '../contracts';
import { api } from '../endpoints';
import { text } from '../input';
import { listPhotos, type SamplePhoto } from '../samples/pictures';
import { verses } from '../samples/verses';

/** Words of a sentence that say what its photo should show. */
const subjects: [tag: string, words: RegExp][] = [
  ['海边', /[海浪潮岛帆]/],
  ['夜色', /[夜月星灯]/],
  ['雪山', /[雪峰岳冰]/],
  ['花草', /[花草叶柳荷梅桃兰竹菊]/],
  ['风景', /[山水江湖云林]/],
  ['城市', /[城楼街路巷]/],
  ['美食', /[酒茶饭食]/],
  ['读书', /[书诗笔墨]/],
  ['早安', /[晨晓朝日]/],
];

function tagsOf(sentence: { content?: unknown; tags?: unknown }): string[] {
  const content = text(sentence.content).replaceAll('\n', '');
  const known = content && verses.find((verse) => verse.text.includes(content));
  const named = subjects.flatMap(([tag, words]) => (words.test(content) ? [tag] : []));
  return [...new Set([...text(sentence.tags).split(/[,，\s]+/), ...(known ? known.tags : []), ...named])].filter(Boolean);
}

/** The best first. Photos that suit equally well come in another order for each sentence. */
function photosFor(content: string, tags: string[]): SamplePhoto[] {
  const order = (file: string) => createHash('sha1').update(content + file).digest('hex');
  return listPhotos()
    .map((photo) => ({ photo, fit: photo.tags.filter((tag) => tags.includes(tag)).length, order: order(photo.file) }))
    .sort((one, other) => other.fit - one.fit || one.order.localeCompare(other.order))
    .map(({ photo }) => photo);
}

const photosAtOnce = 20;

const small = (image: string, width: number) => `${image}?x-oss-process=image/resize,w_${width}/quality,q_80`;

export function showPhoto({ file, width, height }: SamplePhoto, { address }: Pick<Viewer, 'address'>): LibraryPhoto {
  const image = address(`/samples/photos/${file}`);
  return { id: file, image, imageMedium: small(image, 750), imageThumb: small(image, 375), width, height };
}

/** Photos with this tag; else those about which all of these words are said. */
export function findPhotos(typed: string, photos = listPhotos()): SamplePhoto[] {
  const tagged = photos.filter(({ tags }) => tags.includes(typed));
  if (tagged.length > 0) return tagged;
  const words = typed.split(/[\s#]+/).filter(Boolean);
  return photos.filter(({ title, tags, categories, shows }) => {
    const about = [title, ...tags, ...categories, ...shows].join(' ');
    return words.every((word) => about.includes(word));
  });
}

export const photoLibrary: Feature = {
  name: 'photoLibrary',
  endpoints: [
    on(api.getPhotoLibrary, (data, call) => {
      const sentence = data.sentence && typeof data.sentence === 'object' ? data.sentence : {};
      const tags = tagsOf(sentence);
      const tag = text(data.tag);
      const photos = photosFor(text(sentence.content), tags);
      return {
        photos: (tag ? findPhotos(tag, photos) : photos).slice(0, photosAtOnce).map((photo) => showPhoto(photo, call)),
        mainTags: tags.slice(0, 1),
        subTags: tags.slice(1),
        hotTags: ['风景', '花草', '夜色', '旅行'],
      };
    }),
  ],
};
