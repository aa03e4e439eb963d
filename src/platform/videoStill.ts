import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { createVideoPlayer } from 'expo-video';

import type { PictureSize } from './contracts';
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
    const drawn = await ImageManipulator.manipulate(frame).renderAsync();
    const { uri, width, height } = await drawn.saveAsync({ format: SaveFormat.JPEG, compress: 0.9 });
    return { uri, width, height };
  } finally {
    player.release();
  }
}
