import { chooseFiles, keepMedium } from './chooseFiles';
import type { PickedPicture, Picker } from './contracts';
import { pictures } from './pictures';

async function choose(mediaType: 'photo' | 'video', camera: boolean): Promise<PickedPicture | null> {
  const [file] = await chooseFiles({ accept: mediaType === 'video' ? 'video/*' : 'image/*', camera });
  if (!file) return null;
  const { uri, width, height, type, playableDuration } = await keepMedium(file, file.name);
  const picked = { uri, width, height, type, fileName: file.name, fileSize: file.size };
  return type === 'video' ? { ...picked, playableDuration } : { ...picked, exif: await pictures.exif(uri) };
}

export const picker: Picker = {
  camera: ({ mediaType = 'photo' } = {}) => choose(mediaType, true),
  library: ({ mediaType = 'photo' } = {}) => choose(mediaType, false),
};
