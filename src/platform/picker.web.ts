import { alerts } from './alerts';
import { chooseFiles, keepMedium } from './chooseFiles.web';
import type { PickedPicture, Picker } from './contracts';
import { RefusedFile } from './failures';
import { pictures } from './pictures';

async function choose(mediaType: 'photo' | 'video', camera: boolean): Promise<PickedPicture | null> {
  const [file] = await chooseFiles({ accept: mediaType === 'video' ? 'video/*' : 'image/*', camera });
  if (!file) return null;
  let kept;
  try {
    kept = await keepMedium(file, file.name);
  } catch (failure) {
    if (!(failure instanceof RefusedFile)) throw failure;
    alerts.show('', failure.message);
    return null;
  }
  const { uri, width, height, type, playableDuration, filename: fileName, fileSize } = kept;
  const picked = { uri, width, height, type, fileName, fileSize };
  return type === 'video' ? { ...picked, playableDuration } : { ...picked, exif: await pictures.exif(uri) };
}

export const picker: Picker = {
  camera: ({ mediaType = 'photo' } = {}) => choose(mediaType, true),
  library: ({ mediaType = 'photo' } = {}) => choose(mediaType, false),
  rescue: async () => undefined,
};
