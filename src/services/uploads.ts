/** Uploads files to the server, one at a time. Files are streamed, so they don't have to fit into memory. */
import { largestPicture } from '@/api/ownPictures';
import type { PictureFormat } from '@/platform/contracts';
import { HttpError, RefusedFile } from '@/platform/failures';
import { uniqueName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { http } from '@/platform/http';
import { overBreaks } from '@/platform/overBreaks';
import { isVideo, kindOf, mayBeClear } from '@/platform/pictureBytes';
import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';
import { system } from '@/platform/system';

import { Constants } from './Constants';
import { API } from './endpoints';
import { Images } from './Images';
import { GarbledAnswer, openReply, parseAnswer, type Outcome } from './openReply';
import { rememberSender } from './sender';

const unreadable = '读取文件出错了，请重试';
const notUploaded = '文件上传出错了，请重试';

/**
 * The timeout without any progress, in milliseconds. A large video may take any time as long as it makes progress. On a
 * slow connection, the end of a file is still being transferred long after the device has reported it as sent.
 */
const patience = 60000;

/** A picture or a video, as the album pickers return it. */
export interface UploadItem {
  uri: string;
  filename?: string;
  width: number;
  height: number;
  /** The length of a video, in seconds. Undefined for pictures. */
  playableDuration?: number;
}

export interface UploadOptions {
  item: UploadItem;
  oss?: boolean;
  /** What the file is for, such as "chat" or "comment". */
  scene?: string;
  /** Called with the fraction of the file that has been sent, from 0 to 1. */
  onProgress?: (sent: number) => void;
}

/**
 * Returns the proof of who sends a file. Upload forms aren't encrypted by the app. Over HTTP, a ticket for this one
 * file therefore replaces the token, with which anybody who intercepts it could sign in. A server that issues no
 * tickets receives the token.
 */
async function proofOfSender(): Promise<string> {
  if (API.users.uploadFile.startsWith('http:')) {
    const answer = await post({ url: API.users.uploadTicket, alertOnError: false }).catch((failure) => {
      if (failure instanceof HttpError) throw failure;
    });
    if (answer?.ticket) return answer.ticket;
  }
  return User.token ?? '';
}

/** Milliseconds to wait after a lost connection before the file is sent again. */
const rest = 1000;

/** Sends a file up to two more times if the connection is lost. */
async function overLosses<Answer>(go: () => Promise<Answer>, triesLeft = 2): Promise<Answer> {
  try {
    return await go();
  } catch (failure) {
    const isLost = failure instanceof HttpError && failure.code === 'NETWORK';
    if (!isLost || triesLeft === 0) throw failure;
    await wait(rest);
    return overLosses(go, triesLeft - 1);
  }
}

async function send({ item, oss, scene = '', onProgress }: UploadOptions, address: string): Promise<Outcome> {
  const filename = item.filename || address.slice(address.lastIndexOf('/') + 1) || `${Date.now()}.jpg`;
  const checkSender = rememberSender();
  const postFile = async () => {
    checkSender();
    const userId = String(User.userid);
    const proof = await proofOfSender();
    const parts = [
      { name: 'file', path: address, filename },
      { name: 'oss', value: oss ? 'true' : '' },
      { name: 'scene', value: scene },
      { name: '_userid', value: userId },
      { name: '_token', value: proof },
      { name: 'item', value: item.playableDuration ? JSON.stringify(item) : '' },
    ];
    return http.postForm(API.users.uploadFile, parts, {
      // The service checks the user before it accepts the file. In the form, the same data only follows after the file.
      headers: { Accept: 'application/json', Authorization: `Bearer ${userId} ${proof}` },
      timeout: patience,
      timeoutWithoutProgress: true,
      onUploadProgress: onProgress && (({ loaded, total }) => onProgress(loaded / total)),
    });
  };
  const { status, text } = await overLosses(() => overBreaks(postFile));
  if (status >= 500) throw new HttpError(`The server answered with status ${status}`, 'NETWORK');
  return openReply(parseAnswer(text));
}

/**
 * Returns whether the server received no readable file: the device can't open the file, or the response doesn't have
 * the server's format.
 */
const isFileFailure = (failure: any) => failure?.code === 'FILE' || failure instanceof GarbledAnswer;

const isTooLarge = async (address: string) => (await files.size(address).catch(() => 0)) > largestPicture;

/**
 * The longest side of a converted picture, in pixels. The files of larger pictures may exceed the size that the service
 * accepts.
 */
const longestSide = 6000;
/**
 * The longest side of a converted picture in PNG format, in pixels. A PNG file of this size is always small enough for
 * the service, whatever the picture shows.
 */
const longestPng = 2800;

async function drawAnew(address: string, format: PictureFormat = 'JPEG') {
  const maxSide = format === 'PNG' && (await isTooLarge(address)) ? longestPng : longestSide;
  return pictures.resize(address, { maxSide, format, quality: 90 });
}

async function sendAsNewJpeg(options: UploadOptions, address: string): Promise<Outcome> {
  const item = await drawAnew(address).catch(() => {
    throw new RefusedFile(unreadable);
  });
  try {
    return await send({ ...options, item }, item.uri);
  } catch (failure: any) {
    if (failure instanceof HttpError && failure.code !== 'FILE') throw failure;
    throw new RefusedFile(isFileFailure(failure) ? unreadable : failure?.message || notUploaded);
  } finally {
    discard(item.uri);
  }
}

const discard = (copy: string) => void files.remove(copy).catch(() => {});

const isInPhotoLibrary = (address: string) => system.os === 'ios' && address.startsWith('assets-library');

/** Returns whether a picture has to be converted, because the service or some browsers wouldn't accept its file. */
async function needsRedrawing(address: string, start: Uint8Array): Promise<boolean> {
  const kind = kindOf(start);
  // GIF and WebP files are never converted, because they would lose their animation.
  return kind ? /jpg|png/.test(kind) && (await isTooLarge(address)) : !isVideo(start);
}

/**
 * Returns the URL of a file that can be uploaded and that every device can show. Files are copied out of the iOS photo
 * library. Pictures that are too large or in a rare format are converted.
 */
export async function copyAsset(item: UploadItem): Promise<string> {
  const address = Images.resolveAsset(item.uri, item.filename);
  if (!isInPhotoLibrary(address)) {
    // If the file can't be read here, sending it will fail and report the error.
    const start = !item.playableDuration && (await pictures.readStart(address).catch(() => undefined));
    if (!start || !(await needsRedrawing(address, start))) return address;
    return (await drawAnew(address, mayBeClear(start) ? 'PNG' : 'JPEG')).uri;
  }
  const asItIs = ['.gif', '.mov', '.mp4'].find((ending) => address.includes(ending.toUpperCase()));
  if (!asItIs) return (await drawAnew(address, address.includes('.PNG') ? 'PNG' : 'JPEG')).uri;
  const copy = `${Constants.cachePath}/upload-temp-${uniqueName()}${asItIs}`;
  await files.copy(address, copy);
  return copy;
}

/** Uploads a file. Resolves with the response, whose `uri` is the file's URL on the server. Shows no error messages. */
export async function upload(options: UploadOptions): Promise<Outcome> {
  const { item } = options;
  const given = Images.resolveAsset(item.uri, item.filename);
  const address = await copyAsset(item).catch(() => {
    throw new RefusedFile(unreadable);
  });
  try {
    const most = item.playableDuration && User.allowMaxVideoSize;
    // The server would refuse a video of this size only after minutes of uploading. If its size can't be read, the
    // error is reported below.
    if (most && (await files.size(address).catch(() => 0)) > most) throw new RefusedFile('文件太大了，请换一个');
    // A converted picture no longer has the format that its file name indicates, so the old name isn't sent.
    const isDrawn = address !== given && !item.playableDuration;
    return await send(isDrawn ? { ...options, item: { ...item, filename: undefined } } : options, address);
  } catch (failure) {
    if (!isFileFailure(failure)) throw failure;
    if (system.os === 'android' || item.playableDuration) throw new RefusedFile(unreadable);
    return await sendAsNewJpeg(options, address);
  } finally {
    if (address !== given) discard(address);
  }
}

/** The URLs of uploaded files on the server, by user, purpose and local URL. */
export type ArrivedFiles = Map<string, string>;

/**
 * Uploads files in order and resolves with their URLs on the server. Stops at the first failure, and if somebody else
 * signs in meanwhile. Whatever the caller sends right afterwards is therefore sent by the same user.
 */
export async function uploadMultiple(options: {
  items: UploadItem[];
  oss?: boolean;
  scene?: string;
  onProgress?: (sent: number) => void;
  /** Files that earlier attempts have uploaded and that aren't sent again. Newly uploaded files are added. */
  arrived?: ArrivedFiles;
}): Promise<string[]> {
  const { items, oss, scene = '', onProgress, arrived } = options;
  const checkSender = rememberSender();
  const addresses: string[] = [];
  for (const [index, item] of items.entries()) {
    const key = `${User.userid} ${scene} ${item.uri}`;
    const known = arrived?.get(key);
    if (known) {
      addresses.push(known);
      onProgress?.((index + 1) / items.length);
      continue;
    }
    try {
      const { uri } = await upload({
        item,
        oss,
        scene: `${scene}-${items.length}-${index}`,
        onProgress: onProgress && ((sent) => onProgress((index + sent) / items.length)),
      });
      arrived?.set(key, uri);
      checkSender();
      addresses.push(uri);
    } catch (failure: any) {
      // The messages of connection errors are for developers, so the user gets a general message instead.
      const reason = !(failure instanceof HttpError) && failure?.message;
      throw reason ? new RefusedFile(reason) : new Error(notUploaded);
    }
  }
  return addresses;
}
