/** Publishes new works. */
import { beginningOf } from '@/services/characters';
import { type Call, type Feature, on, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { roughPlace, text, visibleName, whole } from '../../input';
import { openPicture } from '../../openPicture';
import { tellFollowers, tellMentioned } from '../push/notices';
import { fingerprintOf } from './fingerprints';
import { compareWithRecorded, type Found, newKey } from './minting';
import { addWorks, type NewWorks, showWorks } from './records';
import { keepTemplate } from './templates';

/**
 * The app gives each publication an id, which is stored in the column `name`. If the response was lost, the app
 * publishes again with the same id, and the new version replaces the first one.
 */
const tables = `
  CREATE TABLE IF NOT EXISTS publications (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    name TEXT NOT NULL,
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    PRIMARY KEY (userId, name)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS publicationsByWorks ON publications (worksId);`;

/** Returns the work that was already published with this publication id since that time, if any. */
export const findPublished = ({ db }: Service, userId: number, name: string, since = 0) =>
  sql<{ id: number; isPublic: number }>(
    db,
    `SELECT id, isPublic FROM publications JOIN works ON works.id = worksId
     WHERE works.userId = ? AND name = ? AND createdAt >= ?`,
  ).get(userId, name, since);

export function notePublished({ db }: Service, userId: number, name: string, worksId: number): void {
  if (name) sql(db, 'INSERT OR REPLACE INTO publications VALUES (?, ?, ?)').run(userId, name, worksId);
}

/**
 * How long phones and networks may repeat a request without the app's knowledge, in seconds. A later request that the app
 * doesn't know to be repeated is another work, whose draft was restored from a backup together with its old id.
 */
const longestRepetition = 600;

const mostPictures = 12;
const mostTags = 20;
const longestTag = 30;
const longestTitle = 20;
const longestAddress = 100;
export const longestDescription = 5000;

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** Converts the URLs of the user's uploads to stored paths. Refuses if one of them wasn't uploaded by the user. */
function findUploads(call: Call, addresses: unknown): string[] {
  const { files } = call.service;
  return listOf(addresses).map((address) => {
    const path = files.ownPath(address, call.requireUser());
    if (!path) throw new Refusal('图片没有上传成功，请重试');
    return path;
  });
}

const isVideo = (path: string) => /\.(mp4|mov)$/.test(path);

async function readPicture(call: Call, image: string, description: unknown, isMinted: boolean) {
  if (isVideo(image)) throw new Refusal('图片没有上传成功，请重试');
  const bytes = await call.service.files.read(image);
  const { width, height } = (await openPicture(bytes).metadata()).autoOrient;
  const record = { image, width, height, description: beginningOf(text(description), longestDescription) };
  return isMinted ? { ...record, nftKey: newKey(), fingerprint: await fingerprintOf(bytes) } : record;
}

async function readPictures(call: Call, data: RequestData): Promise<NewWorks['images']> {
  const paths = findUploads(call, data.imageFiles);
  if (paths.length === 0) throw new Refusal('请选择要发布的图片或视频');
  if (paths.length > mostPictures) throw new Refusal('一次最多发布12张图片');
  const descriptions = listOf(data.imageDescriptions);
  if (data.hasVideo === true) {
    // Older apps send the video's still picture as the second file instead of in `videoStill`.
    const [video, still = findUploads(call, [data.videoStill])[0]] = paths;
    if (!isVideo(video)) throw new Refusal('视频没有上传成功，请重试');
    return [{ ...(await readPicture(call, still, descriptions[0], false)), video }];
  }
  return Promise.all(paths.map((path, index) => readPicture(call, path, descriptions[index], data.enableNFT === true)));
}

function readTags(tags: unknown): string[] {
  const names = text(tags).replaceAll('#', '').split(',').map(visibleName);
  return [...new Set(names.filter((name) => name && name.length <= longestTag))].slice(0, mostTags);
}

function readPlace(place: unknown) {
  const { city, district, address, ...position } = (place ?? {}) as RequestData;
  return {
    city: beginningOf(visibleName(city), longestAddress),
    district: beginningOf(visibleName(district), longestAddress),
    address: beginningOf(visibleName(address), longestAddress),
    ...roughPlace(position),
  };
}

function readTemplates(call: Call, data: RequestData): Pick<NewWorks, 'templateOption' | 'templates'> {
  const templateOption = ([1, 2] as const).find((option) => option === data.templateOption);
  if (!templateOption) return { templateOption: 0 };
  const pictures = findUploads(call, data.templateImages);
  const templates = listOf(data.templates).flatMap((entry) => {
    const { imageIdx, template } = (entry ?? {}) as RequestData;
    if (!template || typeof template !== 'object') return [];
    return { position: whole(imageIdx), template: keepTemplate(template, pictures, call) };
  });
  return { templateOption, templates };
}

async function readWorks(call: Call, data: RequestData): Promise<NewWorks> {
  const [title, description] = [text(data.title), text(data.description)];
  if (title.length > longestTitle) throw new Refusal('标题请不要超过20个字');
  if (description.length > longestDescription) throw new Refusal('正文请不要超过5000个字');
  return {
    userId: call.requireUser(),
    createdAt: call.service.now(),
    title,
    description,
    tags: readTags(data.tags),
    isPublic: data.isPublic === true ? 1 : 0,
    original: [1, 2, 3].find((option) => option === data.originalOption) ?? 0,
    allowShare: data.allowShare === 0 ? 0 : 1,
    musicId: whole(data.music?.id) || null,
    templateId: whole(data.templateId) || null,
    ...readPlace(data.geolocation),
    ...readTemplates(call, data),
    images: await readPictures(call, data),
  };
}

/**
 * Refuses pictures that somebody has already recorded. `found` has the matches of each picture. If a work is published
 * again, its own earlier pictures are ignored.
 */
function refuseMinted(found: Found[][], earlierId?: number) {
  const nfts = found.map((like) => {
    const others = like.filter(({ worksId }) => worksId !== earlierId);
    const has = (wanted: Found['likeness']) => others.some(({ likeness }) => likeness === wanted);
    return { isNFT: has('same'), hasSimilar: has('similar') };
  });
  if (nfts.some(({ isNFT, hasSimilar }) => isNFT || hasSimilar)) {
    throw new Refusal('作品中包含了已存在或相似的NFT作品', { isNFT: true, nfts });
  }
}

/**
 * Whether a work that is published again has a recorded picture that its earlier version didn't have. Certificates show
 * the date of the work, so the work then gets a new one. Otherwise a request could give a new picture an old date.
 */
const hasNewlyRecorded = (found: Found[][], earlierId: number) =>
  found.some((like) => !like.some(({ worksId, likeness }) => worksId === earlierId && likeness === 'same'));

export const publishing: Feature = {
  name: 'publishing',
  tables: [tables],
  endpoints: [
    on(
      api.works.publish,
      async (data, call) => {
        const { service } = call;
        const userId = call.requireUser();
        const works = await readWorks(call, data);
        const findLike = await compareWithRecorded(
          service,
          works.images.flatMap(({ fingerprint }) => fingerprint ?? []),
        );
        return () => {
          const name = text(data.publicationId);
          const since = data.isUnanswered === false ? service.now() - longestRepetition : 0;
          const earlier = findPublished(service, userId, name, since);
          const found = findLike();
          refuseMinted(found, earlier?.id);
          const worksId = addWorks(service, works, earlier?.id);
          if (earlier && hasNewlyRecorded(found, earlier.id)) {
            sql(service.db, 'UPDATE works SET createdAt = ? WHERE id = ?').run(works.createdAt, worksId);
          }
          notePublished(service, userId, name, worksId);
          if (works.isPublic && !earlier?.isPublic) {
            tellFollowers(service, userId, 'new-works-v2', worksId);
            tellMentioned(call, { text: works.description!, worksId, mentions: data.mentions });
          }
          // Followers can't see a private work any more, so they are notified as if it had been deleted.
          if (earlier?.isPublic && !works.isPublic) tellFollowers(service, userId, 'works-delete', worksId);
          return { worksId, works: showWorks(call, [worksId])[0] };
        };
      },
      { bytes: 20_000_000, text: 1_000_000, list: 10_000 },
    ),
  ],
};
