import { createVideoPlayer, type VideoPlayer } from 'expo-video';

import type { PictureSize } from './contracts';
import { editPicture, savePicture, whileHeld } from './drawnPictures';
import { RefusedFile } from './failures';
import { uniqueName } from './fileNames';
import { files } from './files';
import { libraryName } from './photoLibrary';
import { system } from './system';
import { unreadableVideo } from './videoFault';

/** How much of a video is loaded in advance. By default, Android loads 50 seconds or 144 MB of each. */
export const bufferOptions = {
  /** Lets a video continue during a short outage. */
  watched: { preferredForwardBufferDuration: 15, maxBufferBytes: 24e6 },
  /** For other videos. A player that already has more keeps it, and loads nothing (`DefaultLoadControl.java`). */
  other: { preferredForwardBufferDuration: 3, maxBufferBytes: 24e6 },
};

const openVideo = (address: string) =>
  Object.assign(createVideoPlayer(address), { bufferOptions: bufferOptions.other });

/** Returns the first frame of the video that `player` has loaded from `address`. */
export async function firstFrame(player: VideoPlayer, address: string) {
  if (system.os === 'ios' || !address.startsWith('file:')) return (await player.generateThumbnailsAsync(0))[0];
  // Android can play a video from a URL-encoded address, but reads frames only from a file whose name matches the
  // address literally, so that "%20" doesn't stand for a space (`toMetadataRetriever` in `VideoPlayer.kt`).
  const named = openVideo(decodeURIComponent(address));
  try {
    return (await named.generateThumbnailsAsync(0))[0];
  } finally {
    named.release();
  }
}

async function stillOf(address: string): Promise<PictureSize & { uri: string }> {
  const player = openVideo(address);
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

/**
 * Saves the first frame of a video as a picture file. The picture has the orientation in which the video is displayed,
 * even if the phone reports another size for the video.
 */
export async function videoStill(address: string): Promise<PictureSize & { uri: string }> {
  if (!libraryName(address)) return stillOf(address);
  // For some videos in iOS's photo library, the player reports neither success nor failure: for slow-motion videos, and
  // for those that can't be downloaded from iCloud (`VideoSourceLoader.swift`).
  const copy = `${files.cachePath}/still-${uniqueName()}.mov`;
  await files.copy(address, copy).catch(() => {
    throw new RefusedFile(unreadableVideo);
  });
  return stillOf(copy).finally(() => files.remove(copy).catch(() => undefined));
}
