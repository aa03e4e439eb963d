import { createVideoPlayer, type VideoPlayer } from 'expo-video';

import type { PictureSize } from './contracts';
import { editPicture, savePicture, whileHeld } from './drawnPictures';
import { libraryName } from './photoLibrary';
import { system } from './system';

/** Android would load 144 MB of each video ahead. */
export const bufferOptions = { maxBufferBytes: 24e6 };

const openVideo = (address: string) => Object.assign(createVideoPlayer(address), { bufferOptions });

/** Of the video that the player has loaded from this address. */
export async function firstFrame(player: VideoPlayer, address: string) {
  if (system.os === 'ios' || !address.startsWith('file:')) return (await player.generateThumbnailsAsync(0))[0];
  // Android plays an address, but takes the picture from a file of that very name: "%20" is no blank there.
  const named = openVideo(decodeURIComponent(address));
  try {
    return (await named.generateThumbnailsAsync(0))[0];
  } finally {
    named.release();
  }
}

/** How a video begins, as a picture in a file. It stands as the video will be seen, whatever the phone says of its size. */
export async function videoStill(address: string): Promise<PictureSize & { uri: string }> {
  const player = openVideo(libraryName(address) ?? address);
  try {
    await new Promise<void>((resolve, reject) => {
      player.addListener('sourceLoad', () => resolve());
      player.addListener('statusChange', ({ error }) => error && reject(new Error(error.message)));
    });
    const frame = await firstFrame(player, address);
    return await whileHeld(frame, () => editPicture(frame, (picture) => savePicture(picture, { quality: 90 })));
  } finally {
    player.release();
  }
}
