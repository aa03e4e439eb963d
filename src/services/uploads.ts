/** Files on their way to the server, one at a time and streamed from their places. */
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

const unreadable = '读取文件出错了，请重试';
const notUploaded = '文件上传出错了，请重试';

/**
 * Longest silence; a large video may take any time as long as it moves. On a slow line the end of a file is still on
 * its way long after the machine has counted it as sent.
 */
const patience = 60000;

/** A picture or a video, as the pickers give it. */
export interface UploadItem {
  uri: string;
  filename?: string;
  width: number;
  height: number;
  /** Seconds. Only a video has one. */
  playableDuration?: number;
}

export interface UploadOptions {
  item: UploadItem;
  oss?: boolean;
  /** What the file is for, such as "chat" or "comment". */
  scene?: string;
  /** Told how much has gone out, from 0 to 1. */
  onProgress?: (sent: number) => void;
}

/**
 * What shows who sends a file. Forms aren't sealed: on an open line a ticket for this one file stands for the token,
 * with which anybody who listens could sign in. A server that gives no tickets gets the token.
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

/** In which a bad line may come back, in milliseconds. */
const rest = 1000;

/** A file whose connection broke goes out twice more. */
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
  const postFile = async () => {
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
      // The service asks who it is before it takes the file; the form says it behind the file.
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

/** The server got no file that it could read: the phone can't open it, or its answer is no reply. */
const isFileFailure = (failure: any) => failure?.code === 'FILE' || failure instanceof GarbledAnswer;

const isTooLarge = async (address: string) => (await files.size(address).catch(() => 0)) > largestPicture;

/** The files of larger ones can be more than the service takes. */
const longestSide = 6000;
/** No PNG file of this side is, whatever it shows. */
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

/** Whether a picture has to be drawn anew, since the service or somebody's browser wouldn't take its file. */
async function needsRedrawing(address: string, start: Uint8Array): Promise<boolean> {
  const kind = kindOf(start);
  // GIF and WebP files may be animated, and would stand still afterwards.
  return kind ? /jpg|png/.test(kind) && (await isTooLarge(address)) : !isVideo(start);
}

/**
 * An address that can be read like a file, of something that everybody can see: files of the iOS photo library are
 * copied out of it, and pictures that are too large or in a rare format are drawn anew.
 */
export async function copyAsset(item: UploadItem): Promise<string> {
  const address = Images.resolveAsset(item.uri, item.filename);
  if (!isInPhotoLibrary(address)) {
    // A file that can't be read fails when it is sent.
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

/** Resolves with the outcome, whose `uri` is the file's address on the server. Shows nothing by itself. */
export async function upload(options: UploadOptions): Promise<Outcome> {
  const { item } = options;
  const given = Images.resolveAsset(item.uri, item.filename);
  const address = await copyAsset(item).catch(() => {
    throw new RefusedFile(unreadable);
  });
  try {
    const most = item.playableDuration && User.allowMaxVideoSize;
    // Sent all the same, it would be refused after some minutes. One that can't be read is told below.
    if (most && (await files.size(address).catch(() => 0)) > most) throw new RefusedFile('文件太大了，请换一个');
    // A picture that was drawn anew has another format than its own name says.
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

/** Addresses of files on the server, by what they are for and where they lie here. */
export type ArrivedFiles = Map<string, string>;

/** Sends the files in their order and resolves with their addresses; the first failure ends the run. */
export async function uploadMultiple(options: {
  items: UploadItem[];
  oss?: boolean;
  scene?: string;
  onProgress?: (sent: number) => void;
  /** Of earlier tries, which needn't be sent again. Those that arrive now join them. */
  arrived?: ArrivedFiles;
}): Promise<string[]> {
  const { items, oss, scene = '', onProgress, arrived } = options;
  const addresses: string[] = [];
  for (const [place, item] of items.entries()) {
    const key = `${User.userid} ${scene} ${item.uri}`;
    const known = arrived?.get(key);
    if (known) {
      addresses.push(known);
      onProgress?.((place + 1) / items.length);
      continue;
    }
    try {
      const { uri } = await upload({
        item,
        oss,
        scene: `${scene}-${items.length}-${place}`,
        onProgress: onProgress && ((sent) => onProgress((place + sent) / items.length)),
      });
      arrived?.set(key, uri);
      addresses.push(uri);
    } catch (failure: any) {
      // Those of the line are for developers.
      const reason = !(failure instanceof HttpError) && failure?.message;
      throw reason ? new RefusedFile(reason) : new Error(notUploaded);
    }
  }
  return addresses;
}
