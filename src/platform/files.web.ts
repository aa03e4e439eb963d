import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

import type { Download, DownloadOptions, Files } from './contracts';
import * as store from './fileStore.web';

const bytesOf = async (path: string) => new Uint8Array(await (await store.readBlob(path)).arrayBuffer());

async function readBody(response: Response, onProgress: (received: number, total: number) => void): Promise<Blob> {
  if (!response.body) return response.blob();
  const total = Number(response.headers.get('Content-Length') ?? -1);
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let received = 0;
  const reader = response.body.getReader();
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    received += part.value.length;
    onProgress(received, total);
  }
  return new Blob(parts);
}

/** How long a download may receive no data, in milliseconds. Browsers themselves would wait forever. */
const longestSilence = 30_000;

function download(url: string, to: string, { headers, onProgress }: DownloadOptions = {}): Download {
  const cancelling = new AbortController();
  const { signal } = cancelling;
  let clock: ReturnType<typeof setTimeout>;
  const startClock = () => {
    clearTimeout(clock);
    clock = setTimeout(() => cancelling.abort(new TypeError('Silence')), longestSilence);
  };
  const downloadAndStore = async () => {
    startClock();
    try {
      const response = await fetch(url, { headers, signal });
      const { ok, status } = response;
      if (!ok) throw new Error(`The server answered with status ${status}`);
      const body = await readBody(response, (received, total) => {
        startClock();
        onProgress?.(received, total);
      });
      signal.throwIfAborted();
      await store.writeBlob(to, body);
      return { path: to, status, headers: Object.fromEntries(response.headers) };
    } catch (thrown) {
      const failure = signal.aborted ? signal.reason : thrown;
      if (failure instanceof TypeError) throw new Error('Network Error');
      throw signal.aborted ? new Error('The download was cancelled') : failure;
    } finally {
      clearTimeout(clock);
    }
  };
  return { done: downloadAndStore(), cancel: () => cancelling.abort() };
}

export const files: Files = {
  documentPath: store.documentPath,
  cachePath: store.cachePath,
  workFolders: [store.cachePath, `${store.cachePath}/images`, store.workFolder],
  privatePath: store.privatePath,
  isLocal: store.isLocal,
  makeFolder: store.makeFolder,
  exists: store.exists,
  size: async (path) => (await store.readBlob(path)).size,
  list: store.list,
  remove: store.remove,
  move: (from, to) => store.relocate(from, to, false),
  async copy(from, to) {
    if (store.isLocal(from)) await store.relocate(from, to, true);
    else await store.writeBlob(to, await store.readBlob(from));
  },
  readText: async (path) => (await store.readBlob(path)).text(),
  async writeText(path, text) {
    await store.writeBlob(path, new Blob([text]));
  },
  readBase64: async (path) => (await store.toDataAddress(await store.readBlob(path))).replace(/^[^,]*,/, ''),
  async writeBase64(path, base64) {
    await store.writeBlob(path, await (await fetch(`data:application/octet-stream;base64,${base64}`)).blob());
  },
  md5: async (path) => bytesToHex(md5(await bytesOf(path))),
  async unzip(archive, folder) {
    const { unpack } = await import('./unpack');
    const entries = unpack(await bytesOf(archive));
    for (const [path, content] of entries) await store.writeBlob(`${folder}/${path}`, new Blob([content as BlobPart]));
  },
  download,
};
