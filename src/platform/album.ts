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

/**
 * The field by which photos are sorted. Android only knows a creation time from the picture's own metadata, which
 * screenshots and drawings lack.
 */
const age = system.os === 'android' ? AssetField.MODIFICATION_TIME : AssetField.CREATION_TIME;

/** Returns a query for the assets of an album, or by default for all assets. */
function queryFor(type: AlbumType, albumId?: string): Query {
  const query = new Query().within(AssetField.MEDIA_TYPE, mediaTypes[type]);
  return albumId ? query.album(new PhoneAlbum(albumId)) : query;
}

/** The number of assets up to which an album is counted by reading all of them. */
const FEW = 500;

/**
 * Returns the size of an asset. Android doesn't know the size of some pictures. `getShape` then reads it from the header
 * of the file (`AssetDimensionsResolver.kt`).
 */
async function sizeOf({ id, mediaType, width, height }: AssetMetadata) {
  const isKnown = Boolean(width && height) || mediaType !== MediaType.IMAGE;
  const shape = isKnown ? { width, height } : await new Asset(id).getShape().catch(() => null);
  return { width: shape?.width ?? 0, height: shape?.height ?? 0 };
}

/**
 * Describes an asset. Views can show it by its id. On Android videos are played and uploaded from their file. On iOS
 * the id works for this too, and asking for the files of a page of videos would download all of them from iCloud.
 */
async function describe(asset: AssetMetadata): Promise<AlbumAsset> {
  const isVideo = asset.mediaType === MediaType.VIDEO;
  const hasFile = isVideo && system.os === 'android';
  const uri = hasFile ? await new Asset(asset.id).getUri() : asset.id;
  return {
    id: asset.id,
    uri,
    filename: asset.filename ?? '',
    ...(await sizeOf(asset)),
    // Android keeps listing videos whose file has been deleted. Their size counts as 0.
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
    // If the user shares only some photos, iOS lets the app save new ones but gives it no access to albums.
    return Asset.create(address);
  }
  if (album) return Asset.create(address, album);
  const [asset] = await (await PhoneAlbum.create(ownAlbum, [address])).getAssets();
  return asset;
}

/** Whether the user shares only some photos with the app. */
let isPart = false;

export const album: Album = {
  get canAdd() {
    return isPart;
  },
  savedTo: system.os === 'android' ? ' 手机存储/Pictures/Quillet 文件夹' : '相册',
  async albums() {
    // If the user shares only some photos, iOS reports no albums.
    const all = await PhoneAlbum.getAll().catch(() => []);
    const described = await Promise.all(
      // Android lists the files outside of all folders as an album without a title, which is left out below.
      all.map(async (one) => ({ id: one.id, title: await one.getTitle().catch(() => '') })),
    );
    return described.filter(({ title }) => title);
  },
  /**
   * expo-media-library can't count, and each asset that it returns becomes an object on JavaScript's own thread. Tens
   * of thousands of them would block the app, so in large albums a binary search looks for the last position that has
   * an asset. The query has no order, because Android would sort all assets for each step.
   */
  async count(type, albumId) {
    const query = queryFor(type, albumId);
    const read = async (start: number, length: number) =>
      (await query.offset(start).limit(length).exeForMetadata()).length;
    let least = await read(0, FEW);
    if (least < FEW) return least;
    let most = 2 * FEW;
    while (await read(most, 1)) {
      least = most + 1;
      most *= 2;
    }
    while (least < most) {
      const middle = Math.floor((least + most) / 2);
      if (await read(middle, 1)) least = middle + 1;
      else most = middle;
    }
    return least;
  },
  /** The cursor for the next page is the number of assets returned so far. */
  async assets({ type, albumId, first, after }) {
    isPart = (await getPermissionsAsync(false, ['photo', 'video'])).accessPrivileges === 'limited';
    const start = Number(after ?? 0);
    const found = await queryFor(type, albumId)
      .orderBy({ key: age, ascending: false })
      .offset(start)
      .limit(first + 1)
      .exeForMetadata();
    return {
      assets: await Promise.all(found.slice(0, first).map(describe)),
      cursor: found.length > first ? String(start + first) : null,
    };
  },
  async save(path) {
    // iOS doesn't save photos until the app has requested the permission. Android may save them even if the user has
    // denied it.
    if ((await permissionService.check('photos')) !== 'granted') await permissionService.request('photos');
    const asset = await saveIntoOwnAlbum(path);
    return describe({ ...(await asset.getInfo()), id: asset.id });
  },
  async add() {
    // On iOS the promise resolves before the user has chosen photos (`MediaLibraryNextModule.swift`). `onChange`
    // reports the new ones later.
    await presentPermissionsPicker();
    return { added: [] };
  },
  onChange(listener) {
    const subscription = addListener(listener);
    return () => subscription.remove();
  },
};
