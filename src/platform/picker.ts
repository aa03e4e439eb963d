import { launchCameraAsync, launchImageLibraryAsync, type ImagePickerResult } from 'expo-image-picker';

import type { PickedPicture, Picker } from './contracts';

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

export const picker: Picker = {
  camera: async (options) => describe(await launchCameraAsync(settings(options))),
  library: async (options) => describe(await launchImageLibraryAsync(settings(options))),
};
