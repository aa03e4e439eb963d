import { drawFrame, loadFrame } from './chooseFiles.web';
import type { PictureSize } from './contracts';
import { keepBlob } from './fileStore.web';

/** Saves the first frame of a video as a picture file. */
export async function videoStill(address: string): Promise<PictureSize & { uri: string }> {
  const video = await loadFrame(address);
  const { videoWidth: width, videoHeight: height } = video;
  return { uri: await keepBlob(await drawFrame(video, Math.max(width, height)), '.jpg'), width, height };
}
