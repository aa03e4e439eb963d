import {
  addListener,
  Album as PhoneAlbum,
  Asset,
  AssetField,
  getPermissionsAsync,
  MediaType,
  presentPermissionsPicker,
  Query,
  type AssetMetadata,
} from 'expo-media-library';

import type { Album, AlbumAsset, AlbumType } from './contracts';
import { files } from './files';
import { permissionService } from './permissionService';
import { system } from './system';

const ownAlbum = 'Quillet';

const mediaTypes: Record<AlbumType, MediaType[]> = {
  Photos: [MediaType.IMAGE],
  Videos: [MediaType.VIDEO],
  All: [MediaType.IMAGE, MediaType.VIDEO],
};

/** Android knows when a picture was made only from the picture itself, and screenshots and drawn ones don't say it. */
const age = system.os === 'android' ? AssetField.MODIFICATION_TIME : AssetField.CREATION_TIME;

const newestFirst = (type: AlbumType) =>
  new Query().within(AssetField.MEDIA_TYPE, mediaTypes[type]).orderBy({ key: age, ascending: false });

/**
 * Views show an asset by its id. Android plays and sends a video from its file; iOS takes the id for that too,
 * since it would fetch every video of a page from the cloud before it names its file.
 */
async function describe(asset: AssetMetadata): Promise<AlbumAsset> {
  const isVideo = asset.mediaType === MediaType.VIDEO;
  const hasFile = isVideo && system.os === 'android';
  const uri = hasFile ? await new Asset(asset.id).getUri() : asset.id;
  return {
    id: asset.id,
    uri,
    filename: asset.filename ?? '',
    width: asset.width ?? 0,
    height: asset.height ?? 0,
    // Android goes on listing videos whose file is gone.
    fileSize: hasFile ? await files.size(uri).catch(() => 0) : 0,
    type: isVideo ? 'video' : 'photo',
    playableDuration: (asset.duration ?? 0) / 1000,
    timestamp: Math.floor((asset.creationTime ?? asset.modificationTime ?? 0) / 1000),
    thumb: asset.id,
  };
}

async function saveIntoOwnAlbum(path: string): Promise<Asset> {
  const address = path.startsWith('/') ? `file://${path}` : path;
  let album;
  try {
    album = await PhoneAlbum.get(ownAlbum);
  } catch {
    // Where the user shares only some photos, iOS takes new ones but has no albums for the app.
    return Asset.create(address);
  }
  if (album) return Asset.create(address, album);
  const [asset] = await (await PhoneAlbum.create(ownAlbum, [address])).getAssets();
  return asset;
}

/** The user shares only some pictures with the app. */
let isPart = false;

export const album: Album = {
  get canAdd() {
    return isPart;
  },
  savedTo: system.os === 'android' ? ' 手机存储/Pictures/Quillet 文件夹' : '相册',
  async albums(type) {
    // None where the user shares only some photos.
    const all = await PhoneAlbum.getAll().catch(() => []);
    const described = await Promise.all(
      all.map(async (one) => ({
        id: one.id,
        // Android counts what lies outside all folders as an album without a title.
        title: await one.getTitle().catch(() => ''),
        count: (await newestFirst(type).album(one).exeForMetadata()).length,
      })),
    );
    return described.filter(({ title, count }) => title && count > 0);
  },
  count: async (type) => (await newestFirst(type).exeForMetadata()).length,
  /** The cursor is the number of assets already given. */
  async assets({ type, albumId, first, after }) {
    isPart = (await getPermissionsAsync(false, ['photo', 'video'])).accessPrivileges === 'limited';
    const start = Number(after ?? 0);
    const query = newestFirst(type)
      .offset(start)
      .limit(first + 1);
    const found = await (albumId ? query.album(new PhoneAlbum(albumId)) : query).exeForMetadata();
    return {
      assets: await Promise.all(found.slice(0, first).map(describe)),
      cursor: found.length > first ? String(start + first) : null,
    };
  },
  async save(path) {
    // iOS saves nothing that it hasn't asked about. After a refusal Android may still take the picture.
    if ((await permissionService.check('photos')) !== 'granted') await permissionService.request('photos');
    const asset = await saveIntoOwnAlbum(path);
    return describe({ ...(await asset.getInfo()), id: asset.id });
  },
  async add() {
    // iOS doesn't wait for the choice: it tells later that there are others.
    await presentPermissionsPicker();
    return { added: [] };
  },
  onChange(listener) {
    const subscription = addListener(listener);
    return () => subscription.remove();
  },
};
