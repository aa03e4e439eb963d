import { answer, onStore } from './browserDatabase.web';
import { chooseFiles, keepMedium } from './chooseFiles.web';
import type { Album, AlbumAsset, AlbumType } from './contracts';
import { endingOf, typeOf, uniqueName } from './fileNames';
import { readBlob } from './fileStore.web';
import { copyOf } from './pictureCopies';

const samplesAddress = '/samples/album/';

/**
 * How long the album waits for the sample pictures before it shows the user's own pictures without them, in
 * milliseconds.
 */
const PATIENCE = 5000;

/** A sample picture or video of the service, as described in its `index.json`. `thumb` is the preview of a video. */
interface Sample extends Pick<AlbumAsset, 'width' | 'height' | 'fileSize' | 'timestamp' | 'type' | 'playableDuration'> {
  file: string;
  title: string;
  thumb?: string;
}

async function fetchSamples(): Promise<AlbumAsset[]> {
  const response = await fetch(`${samplesAddress}index.json`, { signal: AbortSignal.timeout(PATIENCE) });
  if (!response.ok) throw new Error(`The server answered with status ${response.status}`);
  const samples: Sample[] = await response.json();
  return samples
    .map(({ file, title, thumb = file, ...known }) => ({
      ...known,
      id: `sample:${file}`,
      uri: samplesAddress + file,
      filename: title + file.slice(file.lastIndexOf('.')),
      thumb: copyOf(samplesAddress + thumb, { width: 360, quality: 80, format: 'webp' }),
    }))
    .sort((one, other) => other.timestamp - one.timestamp);
}

let samples: Promise<AlbumAsset[]> | undefined;

/**
 * Returns the sample pictures. If they can't be loaded, returns an empty list, and the next call requests them again.
 */
function readSamples(): Promise<AlbumAsset[]> {
  samples ??= fetchSamples().catch(() => {
    samples = undefined;
    return [];
  });
  return samples;
}

/** Returns the user's pictures, newest first. */
async function readOwn(): Promise<AlbumAsset[]> {
  const kept = await onStore('album', 'readonly', (store) => answer<AlbumAsset[]>(store.getAll()));
  return kept.reverse();
}

const albums: { id: string; title: string; read: () => Promise<AlbumAsset[]> }[] = [
  { id: 'own', title: 'Quillet', read: readOwn },
  { id: 'samples', title: '示例图片', read: readSamples },
];

const isOf = (type: AlbumType) => (asset: AlbumAsset) =>
  type === 'All' || asset.type === (type === 'Videos' ? 'video' : 'photo');

/** Returns the assets of an album, or by default of all albums. */
async function readAlbum(type: AlbumType, albumId?: string): Promise<AlbumAsset[]> {
  const chosen = albums.filter(({ id }) => !albumId || id === albumId);
  return (await Promise.all(chosen.map(({ read }) => read()))).flat().filter(isOf(type));
}

async function keep(file: Blob, filename: string, isStill = false): Promise<AlbumAsset> {
  const medium = await keepMedium(file, filename, isStill);
  const asset = {
    ...medium,
    id: medium.uri,
    timestamp: Math.floor(Date.now() / 1000),
  };
  await onStore('album', 'readwrite', (store) => answer(store.add(asset)));
  return asset;
}

function offerDownload(file: Blob, name: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60000);
}

const accepted: Record<AlbumType, string> = { Photos: 'image/*', Videos: 'video/*', All: 'image/*,video/*' };

export const album: Album = {
  canAdd: true,
  savedTo: '相册',
  albums: async () => albums.map(({ id, title }) => ({ id, title })),
  count: async (type, albumId) => (await readAlbum(type, albumId)).length,
  /**
   * The cursor for the next page is the id of the last asset returned, so that new pictures at the front don't shift
   * the pages.
   */
  async assets({ type, albumId, first, after }) {
    const all = await readAlbum(type, albumId);
    const start = after ? all.findIndex(({ id }) => id === after) + 1 : 0;
    const page = all.slice(start, start + first);
    return { assets: page, cursor: start + first < all.length ? page[page.length - 1].id : null };
  },
  async save(path) {
    const blob = await readBlob(path);
    const file = blob.type ? blob : blob.slice(0, blob.size, typeOf(path));
    const name = `Quillet-${uniqueName()}${endingOf(file.type)}`;
    const asset = await keep(file, name);
    offerDownload(file, name);
    return asset;
  },
  /** Of several pictures, the one chosen last comes first in the album. */
  async add(type, { areStill } = {}) {
    const added: AlbumAsset[] = [];
    const failures: unknown[] = [];
    for (const file of await chooseFiles({ accept: accepted[type], multiple: true })) {
      await keep(file, file.name, areStill).then(
        (asset) => added.unshift(asset),
        (failure) => failures.push(failure),
      );
    }
    return { added, failure: failures[0] };
  },
  onChange: () => () => undefined,
};
