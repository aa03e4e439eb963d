import { createVideoPlayer } from 'expo-video';

import type { PictureSize } from './contracts';
import { editPicture, savePicture, whileHeld } from './drawnPictures';
import { libraryName } from './photoLibrary';

/** How a video begins, as a picture in a file. It stands as the video will be seen, whatever the phone says of its size. */
export async function videoStill(address: string): Promise<PictureSize & { uri: string }> {
  const player = createVideoPlayer(libraryName(address) ?? address);
  try {
    await new Promise<void>((resolve, reject) => {
      player.addListener('sourceLoad', () => resolve());
      player.addListener('statusChange', ({ error }) => error && reject(new Error(error.message)));
    });
    const [frame] = await player.generateThumbnailsAsync(0);
    return await whileHeld(frame, () => editPicture(frame, (picture) => savePicture(picture, { quality: 90 })));
  } finally {
    player.release();
  }
}
