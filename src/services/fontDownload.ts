/** Brings a font of the server into the app's fonts folder, where `Fonts` finds it. */
import type { FontRecord } from '@/api/fonts';
import { files } from '@/platform/files';
import { bringShippedFont } from '@/platform/shippedFonts';

import { Constants } from './Constants';
import { API } from './endpoints';
import { plainFileName } from './fileNames';
import { Fonts } from './Fonts';
import { Post } from './Post';

export interface FontDownload {
  /** Resolves when the font is in its place. The message of a rejection is for the user. */
  done: Promise<void>;
  cancel(): void;
}

/** By file name: who asks for a font that is on its way waits for it too. */
const running = new Map<string, FontDownload>();

/** Rejects with what the user is told in place of the cause. */
const or =
  (message: string) =>
  (cause: unknown): never => {
    throw new Error(message, { cause });
  };

function start(font: FontRecord, file: string, onProgress?: (percent: number) => void): FontDownload {
  const { url, md5 } = font;
  const [folder, workFolder] = [`${Constants.cachePath}/fonts`, `${Constants.cachePath}/tmp`];
  const unchecked = `${workFolder}/${file}`;
  let isCancelled = false;
  let cancel = (): void => void (isCancelled = true);

  async function bring() {
    await Promise.all([folder, workFolder].map(files.makeFolder)).catch(() => undefined);
    await files.remove(unchecked).catch(() => undefined);

    if (isCancelled) throw new Error('文件下载失败，请重新下载');
    const transfer = files.download(url!, unchecked, {
      onProgress: (received, total) => received > 0 && total > 0 && onProgress?.(Math.floor((received / total) * 100)),
    });
    cancel = transfer.cancel;
    await transfer.done.catch(or('文件下载失败，请重新下载'));

    if ((await files.md5(unchecked).catch(() => null)) !== md5) {
      await files.remove(unchecked).catch(() => undefined);
      throw new Error('文件校验失败，请重新下载');
    }
    await files.move(unchecked, `${folder}/${file}`).catch(or('文件保存失败了，请重试'));
    // Texts that wait for it are drawn again.
    EventEmitter.emit(`font-downloaded-${font.id}`, font);
  }

  return { done: bring().finally(() => running.delete(file)), cancel: () => cancel() };
}

/** Nobody can download it until its record is mended. */
function report(font: FontRecord) {
  const error = [JSON.stringify(font), Constants.bundle_version, 'download font'].join('\t');
  Post.post({ url: API.error, data: { error }, alertOnError: false }).catch(() => undefined);
}

export function downloadFont(font: FontRecord, onProgress?: (percent: number) => void): FontDownload {
  const file = plainFileName(font.file);
  if (!file || !font.url) {
    report(font);
    return { done: Promise.reject(new Error('字体文件错误，请重试')), cancel: () => {} };
  }
  const download = running.get(file) ?? start(font, file, onProgress);
  running.set(file, download);
  return download;
}

/** Begins to bring the fonts that a document names, if need be from the server, while its editor is still to open. */
export function bringFontsOf(document: object): void {
  JSON.stringify(document, (key, value) => {
    if (key === 'font' && typeof value === 'string' && value !== 'default')
      bringShippedFont(Fonts.getFont<FontRecord>(value).family!);
    else if (key === 'font' && value?.file)
      Fonts.loadFont(value)
        .catch(() => downloadFont(value).done)
        .catch(() => undefined);
    return value;
  });
}
