/** Pictures in the manner of the old masters, to look at and to make one's own from. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { type Feature, on } from '../contracts';
import { extraApi } from '../endpoints';
import { page, text } from '../input';
import { servePictures } from '../pictures';

interface ArtWork {
  id: string;
  name: string;
  tags: string[];
  pictures: { file: string; width: number; height: number; size: number }[];
}

const prefix = '/gallery/';
const folder = join(__dirname, '../../assets/service/gallery');
const { works }: { works: ArtWork[] } = JSON.parse(readFileSync(join(folder, 'works.json'), 'utf8'));

export const artGallery: Feature = {
  name: 'artGallery',
  endpoints: [
    on(extraApi.artPhotos.search, (data, { address }) => {
      const words = text(data.keywords);
      const found = works.filter(({ name, tags }) => !words || tags.includes(words) || (data.type !== 'tag' && name.includes(words)));
      const { offset, limit } = page(data);
      const photo = found.slice(offset, offset + limit).map(({ id, pictures: [{ file, ...size }] }) => ({
        id, img_path: address(prefix + file), ...size,
      }));
      return { data: { photo, photo_count: found.length } };
    }),
  ],
  routes(app, { dataFolder }) {
    servePictures(app, { prefix, folder, copies: join(dataFolder, 'copies'), fixed: false });
  },
};
