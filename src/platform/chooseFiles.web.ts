import type { PictureSize } from './contracts';
import { drawAnew, measureImage, toBlob, withAddress } from './drawPicture.web';
import { RefusedFile } from './failures';
import { endingOf, typeOf } from './fileNames';
import { keepBlob } from './fileStore.web';
import { isHeic, isWholePicture, kindOf } from './pictureBytes';
import { pictures } from './pictures';
import { fitSquare, leastSide } from './pictureSizes';
import { isFilm, videoFault } from './videoFault';

interface Choice {
  accept: string;
  multiple?: boolean;
  /** Whether mobile browsers open the camera instead of the file picker. */
  camera?: boolean;
}

/** Lets the user choose files on the device. Resolves with an empty list if the user cancels. */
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
  /** The address of a small preview picture. */
  thumb: string;
  filename: string;
  fileSize: number;
}

export async function loadFrame(address: string): Promise<HTMLVideoElement> {
  const video = document.createElement('video');
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: address });
  await new Promise((resolve, reject) => {
    video.addEventListener('seeked', resolve, { once: true });
    video.addEventListener('error', () => reject(new Error('The video has a format that this browser does not know')), {
      once: true,
    });
    video.addEventListener('loadedmetadata', () => (video.currentTime = Math.min(0.1, video.duration / 2)), {
      once: true,
    });
  });
  return video;
}

/**
 * The longest side of a preview, in pixels. Grids show hundreds of pictures at the same time, which browsers can't hold
 * in memory at full size.
 */
const thumbSide = 480;

export async function drawFrame(video: HTMLVideoElement, maxSide = thumbSide): Promise<Blob> {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, fitSquare({ width: video.videoWidth, height: video.videoHeight }, maxSide));
  canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height);
  return toBlob(canvas, 'JPEG', 85);
}

async function keepVideo(file: Blob, type: string) {
  return withAddress(file, async (address) => {
    const video = (await isFilm(file)) ? await loadFrame(address).catch(() => null) : null;
    // If the browser doesn't support the video's codec, the video has no size, although the browser may be able to play
    // its sound.
    if (!video?.videoWidth) throw new RefusedFile(await videoFault(file));
    const thumb = await keepBlob(await drawFrame(video), '.jpg');
    const { videoWidth: width, videoHeight: height, duration } = video;
    return {
      uri: await keepBlob(file, endingOf(type)),
      type: 'video' as const,
      width,
      height,
      playableDuration: duration,
      thumb,
    };
  });
}

/** The picture formats that every browser supports. */
const known = /^image\/(jpeg|png|gif|webp|svg\+xml)$/;

/** The longest side of the picture made from an SVG file, in pixels. An SVG has no pixels of its own. */
const drawingSide = 2000;

/** Returns a picture in a format that the app can use, together with its size. */
async function readPicture(
  file: Blob,
  namedType: string,
  name: string,
  isStill: boolean,
): Promise<PictureSize & { picture: Blob }> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  if (!isWholePicture(bytes)) throw new RefusedFile('这张图片不完整，请重新下载或换一张');
  const kind = kindOf(bytes);
  const type = kind ? typeOf(`.${kind}`) : namedType;
  try {
    if (type === 'image/svg+xml' || (type === 'image/gif' && isStill)) {
      return await drawAnew(file, (drawn) => ({
        area: { x: 0, y: 0, ...drawn },
        size: type === 'image/gif' ? drawn : fitSquare(drawn, drawingSide, true),
        format: 'PNG',
      }));
    }
    const picture = type === file.type ? file : file.slice(0, file.size, type);
    return { picture, ...(await withAddress(picture, measureImage)) };
  } catch {
    // Phones often send HEIC photos with the name and type of another format.
    const format = isHeic(bytes) ? 'HEIC' : (/\.(\w+)$/.exec(name)?.[1].toUpperCase() ?? '这种');
    const isDamaged = known.test(type) && !isHeic(bytes);
    throw new RefusedFile(isDamaged ? '这张图片打不开，文件可能已损坏' : `浏览器打不开${format}图片，请转成JPG`);
  }
}

/**
 * Stores a picture or a video in the browser's file store. Rejects files that the browser can't show. `isStill`
 * replaces an animation by its first frame.
 */
export async function keepMedium(file: Blob, name: string, isStill = false): Promise<KeptMedium> {
  const type = file.type || typeOf(name);
  if (type.startsWith('video/')) return { ...(await keepVideo(file, type)), filename: name, fileSize: file.size };
  const { picture, width, height } = await readPicture(file, type, name, isStill);
  if (Math.min(width, height) < leastSide)
    throw new RefusedFile(`这张图片太小了（${width} × ${height}），请换一张大一些的`);
  const ending = endingOf(picture.type);
  const uri = await keepBlob(picture, ending);
  const thumb = await pictures.resize(uri, { maxSide: thumbSide, quality: 80 });
  const filename = picture === file ? name : name.replace(/(\.\w+)?$/, ending);
  return { uri, type: 'photo', width, height, playableDuration: 0, thumb: thumb.uri, filename, fileSize: picture.size };
}
