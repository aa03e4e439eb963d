import type { PictureSize } from './contracts';
import { endingOf, typeOf } from './fileNames';
import { measureImage, toBlob, withAddress } from './drawPicture';
import { keepBlob } from './fileStore';
import { pictures } from './pictures';
import { fitSquare } from './pictureSizes';

interface Choice {
  accept: string;
  multiple?: boolean;
  /** Browsers of phones open the camera instead of their file chooser. */
  camera?: boolean;
}

/** Lets the user choose files of the machine; none when the chooser is closed again. */
export function chooseFiles({ accept, multiple = false, camera = false }: Choice): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input');
    Object.assign(input, { type: 'file', accept, multiple });
    if (camera) input.setAttribute('capture', 'environment');
    input.style.display = 'none';
    const finish = () => {
      input.remove();
      resolve(Array.from(input.files ?? []));
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    document.body.append(input);
    input.click();
  });
}

export interface KeptMedium extends PictureSize {
  uri: string;
  type: 'photo' | 'video';
  playableDuration: number;
  /** A small still picture. */
  thumb: string;
}

export async function loadFrame(address: string): Promise<HTMLVideoElement> {
  const video = document.createElement('video');
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: address });
  await new Promise((resolve, reject) => {
    video.addEventListener('seeked', resolve, { once: true });
    video.addEventListener('error', () => reject(new Error('The video has a format that this browser does not know')), { once: true });
    video.addEventListener('loadedmetadata', () => (video.currentTime = Math.min(0.1, video.duration / 2)), { once: true });
  });
  return video;
}

/** Grids show hundreds of pictures at once, which browsers can't hold in full size. */
const thumbSide = 480;

export async function drawFrame(video: HTMLVideoElement, maxSide = thumbSide): Promise<Blob> {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, fitSquare({ width: video.videoWidth, height: video.videoHeight }, maxSide));
  canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height);
  return toBlob(canvas, 'JPEG', 85);
}

/** Keeps a picture or a video in the file store. One that the browser can't show is refused. */
export async function keepMedium(file: Blob, name: string): Promise<KeptMedium> {
  const ending = endingOf(file.type || typeOf(name));
  return withAddress(file, async (address) => {
    if (file.type.startsWith('video/')) {
      const video = await loadFrame(address);
      const thumb = await keepBlob(await drawFrame(video), '.jpg');
      const { videoWidth: width, videoHeight: height, duration } = video;
      return { uri: await keepBlob(file, ending), type: 'video', width, height, playableDuration: duration, thumb };
    }
    const { width, height } = await measureImage(address);
    const uri = await keepBlob(file, ending);
    const thumb = await pictures.resize(uri, { maxSide: thumbSide, quality: 80 });
    return { uri, type: 'photo', width, height, playableDuration: 0, thumb: thumb.uri };
  });
}
