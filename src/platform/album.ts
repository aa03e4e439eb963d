import {
  addListener,
  Album as PhoneAlbum,
  Asset,
  AssetField,
  MediaType,
  Query,
  type AssetMetadata,
} from 'expo-media-library';

import type { Album, AlbumAsset, AlbumType } from './contracts';
import { files } from './files';

const ownAlbum = 'Quillet';

const mediaTypes: Record<AlbumType, MediaType[]> = {
  Photos: [MediaType.IMAGE],
  Videos: [MediaType.VIDEO],
  All: [MediaType.IMAGE, MediaType.VIDEO],
};

const newestFirst = (type: AlbumType) =>
  new Query()
    .within(AssetField.MEDIA_TYPE, mediaTypes[type])
    .orderBy({ key: AssetField.CREATION_TIME, ascending: false });

/** Views show an asset by its id. A video is played and sent from its file, which costs a look-up. */
async function describe(asset: AssetMetadata): Promise<AlbumAsset> {
  const isVideo = asset.mediaType === MediaType.VIDEO;
  const uri = isVideo ? await new Asset(asset.id).getUri() : asset.id;
  return {
    id: asset.id,
    uri,
    filename: asset.filename ?? '',
    width: asset.width ?? 0,
    height: asset.height ?? 0,
    fileSize: isVideo ? await files.size(uri) : 0,
    type: isVideo ? 'video' : 'photo',
    playableDuration: (asset.duration ?? 0) / 1000,
    timestamp: Math.floor((asset.creationTime ?? 0) / 1000),
    thumb: asset.id,
  };
}

async function saveIntoOwnAlbum(path: string): Promise<Asset> {
  const address = path.startsWith('/') ? `file://${path}` : path;
  const album = await PhoneAlbum.get(ownAlbum);
  if (album) return Asset.create(address, album);
  const [asset] = await (await PhoneAlbum.create(ownAlbum, [address])).getAssets();
  return asset;
}

export const album: Album = {
  canAdd: false,
  async albums(type) {
    const all = await PhoneAlbum.getAll();
    const described = await Promise.all(
      all.map(async (one) => ({
        id: one.id,
        title: await one.getTitle(),
        count: (await newestFirst(type).album(one).exeForMetadata()).length,
      })),
    );
    return described.filter(({ count }) => count > 0);
  },
  count: async (type) => (await newestFirst(type).exeForMetadata()).length,
  /** The cursor is the number of assets already given. */
  async assets({ type, albumId, first, after }) {
    const start = Number(after ?? 0);
    const query = newestFirst(type).offset(start).limit(first + 1);
    const found = await (albumId ? query.album(new PhoneAlbum(albumId)) : query).exeForMetadata();
    return {
      assets: await Promise.all(found.slice(0, first).map(describe)),
      cursor: found.length > first ? String(start + first) : null,
    };
  },
  async save(path) {
    const asset = await saveIntoOwnAlbum(path);
    return describe({ ...(await asset.getInfo()), id: asset.id });
  },
  add: async () => [],
  onChange(listener) {
    const subscription = addListener(listener);
    return () => subscription.remove();
  },
};
