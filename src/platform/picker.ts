import { Directory, File, Paths } from 'expo-file-system';
import { launchCameraAsync, launchImageLibraryAsync, type ImagePickerResult } from 'expo-image-picker';

import type { PickedPicture, Picker } from './contracts';
import { keyValue } from './keyValue';

type Options = Parameters<Picker['camera']>[0];

const settings = ({ mediaType = 'photo' }: Options = {}) => ({
  mediaTypes: mediaType === 'video' ? ('videos' as const) : ('images' as const),
  exif: true,
  // Without this, iPhones refuse videos that are only in iCloud. Android and browsers ignore it.
  shouldDownloadFromNetwork: true,
});

function describe({ assets }: ImagePickerResult): PickedPicture | null {
  if (!assets) return null;
  const [{ uri, width, height, fileName, fileSize, type, duration, exif }] = assets;
  const isVideo = type === 'video';
  return {
    uri,
    width,
    height,
    fileName: fileName ?? uri.slice(uri.lastIndexOf('/') + 1),
    fileSize: fileSize ?? 0,
    type: isVideo ? 'video' : 'photo',
    ...(isVideo && { playableDuration: (duration ?? 0) / 1000 }),
    ...(exif && { exif }),
  };
}

/** The storage key of the time at which the camera was opened. It is deleted when the camera closes. */
const cameraNote = 'camera-open-since';
/**
 * The storage key of the path of a photo that never reached the app. Files whose names are in storage aren't deleted as
 * unused.
 */
const leftNote = 'camera-left-photo';
/** How long a photo that never reached the app can still be used at a later start, in milliseconds. */
const patience = 7 * 86_400_000;

/**
 * Finds a photo that was taken after the time `since` and never reached the app. expo-image-picker saves such a photo
 * for the next start only if Android gives notice before it closes the app (`ActivityResultsManager.kt`). Android gives
 * none if it needs the memory, but the camera has saved the photo in the package's folder in any case.
 */
function findLeft(since: number): string | undefined {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  const made = (folder.exists ? folder.list() : []).find(
    (file) => file instanceof File && file.size > 0 && (file.modificationTime ?? 0) >= since,
  );
  return made?.uri;
}

export const picker: Picker = {
  async camera(options) {
    await keyValue.setItem(cameraNote, String(Date.now())).catch(() => undefined);
    try {
      return describe(await launchCameraAsync(settings(options)));
    } finally {
      void keyValue.removeItem(cameraNote).catch(() => undefined);
    }
  },
  library: async (options) => describe(await launchImageLibraryAsync(settings(options))),
  async rescue(save) {
    const since = await keyValue.getItem(cameraNote);
    const found = since && findLeft(Number(since));
    if (found) await keyValue.setItem(leftNote, found);
    if (since) await keyValue.removeItem(cameraNote);

    const photo = await keyValue.getItem(leftNote);
    if (!photo) return;
    const { exists, modificationTime } = new File(photo);
    const isWanted = exists && (modificationTime ?? 0) > Date.now() - patience;
    if (!isWanted || (await save(photo))) await keyValue.removeItem(leftNote);
  },
};
