import { Directory, File, Paths } from 'expo-file-system';
import { launchCameraAsync, launchImageLibraryAsync, type ImagePickerResult } from 'expo-image-picker';

import type { PickedPicture, Picker } from './contracts';
import { keyValue } from './keyValue';

type Options = Parameters<Picker['camera']>[0];

const settings = ({ mediaType = 'photo' }: Options = {}) => ({
  mediaTypes: mediaType === 'video' ? ('videos' as const) : ('images' as const),
  exif: true,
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

/** Since when the camera is open. */
const cameraNote = 'camera-open-since';
/** Where the photo lies that it has left behind. Named in the store, it isn't cleared away. */
const leftNote = 'camera-left-photo';
/** For which somebody may look for it, in milliseconds. */
const patience = 7 * 86_400_000;

/**
 * The package keeps a picture for the next start only when Android has closed the app with notice. It gives none when
 * it needs the memory, but the camera has written into this folder in any case.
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
