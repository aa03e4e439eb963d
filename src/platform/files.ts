import { Directory, File, Paths } from 'expo-file-system';
import { createDownloadResumable, FileSystemSessionType } from 'expo-file-system/legacy';

import type { Download, DownloadOptions, Files } from './contracts';
import { HttpError } from './failures';
import { checkPath, uniqueName } from './fileNames';
import { overBreaks } from './overBreaks';
import { readableAddress } from './readableAddress';
import { unpack } from './unpack';

const withoutSlash = ({ uri }: Directory) => uri.replace(/\/$/, '');

const documentPath = withoutSlash(Paths.document);
const cachePath = `${withoutSlash(Paths.cache)}/quillet`;

/** Returns the address of a path. Callers may omit "file://". */
const address = (path: string) => checkPath(path.startsWith('/') ? `file://${path}` : path);

const isFolder = (path: string) => Paths.info(address(path)).isDirectory === true;
const entry = (path: string) => (isFolder(path) ? new Directory(address(path)) : new File(address(path)));
const readable = async (path: string) => new File(address(await readableAddress(path)));

function makeFolder(folder: Directory) {
  folder.create({ intermediates: true, idempotent: true });
}

function write(path: string, content: string | Uint8Array, options?: { encoding: 'base64' }) {
  const file = new File(address(path));
  makeFolder(file.parentDirectory);
  file.write(content, options);
}

/**
 * Moves a file or a folder. expo-file-system requires that the target has the same type as the source
 * (`FileSystemPath.kt`).
 */
async function moveTo(from: string, to: string) {
  if (isFolder(from)) await new Directory(address(from)).move(new Directory(address(to)));
  else await new File(address(from)).move(new File(address(to)));
}

/**
 * Moves a file or folder to a path that may already exist. The existing target is renamed first, and restored if the
 * move fails.
 */
async function replace(from: string, to: string) {
  const target = entry(to);
  makeFolder(target.parentDirectory);
  if (!target.exists) return moveTo(from, to);

  const { name } = target;
  target.rename(`${name}.${uniqueName()}`);
  try {
    await moveTo(from, to);
  } catch (failure) {
    target.rename(name);
    throw failure;
  }
  target.delete();
}

function remove(path: string) {
  const found = entry(path);
  if (found.exists) found.delete();
}

function download(url: string, to: string, { headers, onProgress }: DownloadOptions = {}): Download {
  const partial = `${address(to)}.${uniqueName()}`;
  // Downloads use a foreground session, because a background session on iOS waits silently for a network, for days if
  // necessary.
  const options = { headers, sessionType: FileSystemSessionType.FOREGROUND };
  const transfer = createDownloadResumable(url, partial, options, (progress) =>
    onProgress?.(progress.totalBytesWritten, progress.totalBytesExpectedToWrite),
  );
  const transferWhole = () =>
    transfer.downloadAsync().catch(({ message }: Error) => {
      throw new HttpError(message, 'NETWORK');
    });
  const downloadAndStore = async () => {
    makeFolder(new File(partial).parentDirectory);
    try {
      const answer = await overBreaks(transferWhole);
      if (!answer) throw new Error('The download was cancelled');
      if (answer.status < 200 || answer.status > 299)
        throw new Error(`The server answered with status ${answer.status}`);
      await replace(partial, to);
      const names = Object.entries(answer.headers).map(([name, value]) => [name.toLowerCase(), value]);
      return { path: to, status: answer.status, headers: Object.fromEntries(names) };
    } finally {
      remove(partial);
    }
  };
  return { done: downloadAndStore(), cancel: () => void transfer.cancelAsync().catch(() => undefined) };
}

export const files: Files = {
  documentPath,
  cachePath,
  workFolders: [
    cachePath,
    `${cachePath}/images`,
    `${cachePath}/pictures`,
    // expo-image-manipulator and expo-image-picker save pictures in folders of their own.
    `${withoutSlash(Paths.cache)}/ImageManipulator`,
    `${withoutSlash(Paths.cache)}/ImagePicker`,
    // On iOS, expo-media-library exports slow-motion videos to this folder (`UriExtractor.swift`).
    `${withoutSlash(Paths.document.parentDirectory)}/tmp/MediaLibraryUriExtractorDirectory`,
  ],
  privatePath: documentPath,
  isLocal: (path) => path.startsWith('file://') || path.startsWith('/'),
  makeFolder: async (path) => makeFolder(new Directory(address(path))),
  exists: async (path) => entry(path).exists,
  async size(path) {
    const file = await readable(path);
    if (!file.exists) throw new Error(`No such file: ${path}`);
    return file.size;
  },
  list: async (folder) => (isFolder(folder) ? new Directory(address(folder)).list().map(({ name }) => name) : []),
  remove: async (path) => remove(path),
  move: replace,
  async copy(from, to) {
    const target = new File(address(to));
    makeFolder(target.parentDirectory);
    const source = await readable(from);
    try {
      await source.copy(target, { overwrite: true });
    } catch (failure) {
      // Deletes the partial copy that remains when storage is full.
      remove(to);
      throw failure;
    }
  },
  readText: async (path) => (await readable(path)).text(),
  writeText: async (path, text) => write(path, text),
  readBase64: async (path) => (await readable(path)).base64(),
  writeBase64: async (path, base64) => write(path, base64, { encoding: 'base64' }),
  async md5(path) {
    const digest = (await readable(path)).md5;
    if (!digest) throw new Error(`No such file: ${path}`);
    return digest.toLowerCase();
  },
  async unzip(archive, folder) {
    const entries = unpack(await (await readable(archive)).bytes());
    for (const [path, content] of entries) write(`${folder}/${path}`, content);
  },
  download,
};
