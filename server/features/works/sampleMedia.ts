/** Sample works with videos, with music, or with recorded provenance. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { listPhotos, readPhoto } from '../../samples/pictures';
import { SampleRandom } from '../../samples/random';
import { fingerprintOf } from './fingerprints';
import { newKey } from './minting';
import { addWorks, type NewWorks } from './records';
import { addEchoes } from './samples';

/** File name, author's user id, title, description, tags and music id. */
const films: [string, number, string, string, string[], number][] = [
  ['snow-fall', 4, '初雪', '推开窗，世界安静得只剩下雪。\n晚来天欲雪，能饮一杯无？', ['雪', '风景'], 12],
  ['ripples', 6, '水波不兴', '清风徐来，水波不兴。\n——苏轼《赤壁赋》', ['海边', '诗词'], 10],
  ['tea-steam', 3, '茶烟', '寒夜客来茶当酒，竹炉汤沸火初红。', ['心情', '节气'], 1],
  ['plum-flakes', 2, '踏雪寻梅', '有梅无雪不精神，有雪无诗俗了人。', ['国风', '花草'], 12],
  ['sea-gold', 5, '落日熔金', '落日熔金，暮云合璧，人在何处。\n——李清照《永遇乐》', ['海边', '风景'], 2],
  ['moon-tide', 1, '海上生明月', '海上生明月，天涯共此时。\n今晚的潮声，录给睡不着的你。', ['夜色', '诗词'], 2],
];

/** The pictures of works with verses that have music, by music id. */
const accompanied: Record<number, string[]> = {
  1: ['orchid-leaves', 'bookshelf'],
  2: ['winter-sea'],
  3: ['puddle', 'old-books'],
  4: ['umbrella', 'candle', 'rain-pond'],
  5: ['moon-clouds'],
  6: ['paper-petals', 'canal-town'],
  7: ['bamboo-wall', 'lake-dusk'],
  8: ['moon-hill', 'crescent'],
  9: ['reeds', 'slate'],
  10: ['rafts'],
  11: ['pink-clouds', 'daisies'],
  12: ['snow-field-blue'],
};

/** Photos whose provenance is recorded: file name, author's user id and title. */
const recorded: [string, number, string][] = [
  ['moon-gate', 2, '曲径通幽处'],
  ['star-trails', 4, '斗转星移'],
  ['lone-peak', 6, '孤峰'],
];

const hour = 3600;

export async function addSampleMedia(service: Service) {
  const { db } = service;
  const now = service.now();
  const random = new SampleRandom(21);
  const publish = (works: NewWorks) => {
    const shown = { isPublic: 1, ...works };
    addEchoes(service, addWorks(service, shown), shown, now, random);
  };

  films.forEach(([name, userId, title, description, tags, musicId], index) => {
    const image = { image: `/samples/album/${name}.jpg`, width: 720, height: 960, video: `/samples/album/${name}.mp4` };
    const createdAt = now - (3 + index * 31) * hour;
    publish({
      userId,
      title,
      description,
      tags,
      musicId,
      createdAt,
      original: 1,
      images: [image],
      featured: index % 3 === 0 ? 1 : 0,
    });
  });

  const photos = listPhotos();
  for (const [index, [name, userId, title]] of recorded.entries()) {
    const photo = photos.find(({ file }) => file === `${name}.jpg`);
    if (!photo) continue;
    const { file, width, height, tags } = photo;
    const fingerprint = await fingerprintOf(await readPhoto(file));
    const image = { image: `/samples/photos/${file}`, width, height, nftKey: newKey(), fingerprint };
    publish({
      userId,
      title,
      tags: tags.slice(0, 3),
      createdAt: now - (20 + index * 50) * hour,
      original: 2,
      images: [image],
    });
  }

  const accompany = sql(
    db,
    'UPDATE works SET musicId = ? WHERE id IN (SELECT worksId FROM worksImages WHERE position = 0 AND image = ?)',
  );
  for (const [musicId, pictures] of Object.entries(accompanied))
    for (const picture of pictures) accompany.run(Number(musicId), `/samples/works/${picture}.jpg`);
}
