/** Downloads fonts from the service to the app's fonts folder, where `Fonts` finds them. */
import type { FontRecord } from '@/api/fonts';
import { plainFileName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { wait } from '@/platform/promises';
import { loadBundledFont } from '@/platform/shippedFonts';

import { Constants } from './Constants';
import { API } from './endpoints';
import { Fonts } from './Fonts';
import { reportFault } from './reportFault';

export interface FontDownload {
  /** Resolves when the font has been stored. If it rejects, the error's message can be shown to the user. */
  done: Promise<void>;
  /** Stops waiting for the font. The download is aborted when nobody else waits for it. */
  cancel(): void;
}

/** Milliseconds in which a browser loads a font from its cache. If it takes longer, the font has to be downloaded. */
const AT_HAND = 300;

type Report = (percent: number) => void;

/** A running download, which all callers that wait for the same font share. */
interface Transfer {
  done: Promise<void>;
  percent: number;
  waiting: Set<{ report?: Report }>;
  end(): void;
}

/** The running downloads, by file name. */
const running = new Map<string, Transfer>();

const failure = '文件下载失败，请重新下载';

/** Returns an error handler that throws an error with this message for the user. The original error is its cause. */
const or =
  (message: string) =>
  (cause: unknown): never => {
    throw new Error(message, { cause });
  };

const serverOf = ({ url }: FontRecord) => url?.split('/', 3).join('/');

/**
 * Returns the records of files that can provide a font, the best first. If the service lists a file, only the service's
 * URL and hash are used: a document can come from anybody, and a font that is downloaded for one document is used for
 * all.
 */
async function findPlaces(font: FontRecord): Promise<FontRecord[]> {
  const { fonts = [] } = await post({ url: API.fonts, alertOnError: false }).catch(or(failure));
  const listed = fonts.find(({ file }) => file === font.file);
  // Documents of other versions may name files that aren't in the service's list, or not any more.
  const isOurs = fonts.some((each) => serverOf(each) === serverOf(font));
  const others = [...(isOurs && font.md5 ? [font] : []), ...fonts.filter(({ id }) => String(id) === String(font.id))];
  const places = (listed ? [listed] : others).filter(({ url }) => url);
  if (places.length > 0) return places;
  // Nobody can download the font until its record on the service is corrected, so the problem is reported.
  reportFault(font, 'download font');
  throw new Error('字体文件错误，请重试');
}

function start(font: FontRecord, file: string): Transfer {
  const [folder, workFolder] = [`${Constants.cachePath}/fonts`, `${Constants.cachePath}/tmp`];
  const unchecked = `${workFolder}/${file}`;
  let isCancelled = false;
  let cancel = () => {};

  function report(received: number, total: number) {
    if (received <= 0 || total <= 0) return;
    transfer.percent = Math.floor((received / total) * 100);
    for (const each of transfer.waiting) each.report?.(transfer.percent);
  }

  async function bringFrom([{ url, md5 }, ...others]: FontRecord[]): Promise<void> {
    if (isCancelled) throw new Error(failure);
    const download = files.download(url!.split('?')[0], unchecked, { onProgress: report });
    cancel = download.cancel;
    try {
      await download.done.catch(or(failure));
      if ((await files.md5(unchecked).catch(() => null)) === md5) return;
      await files.remove(unchecked).catch(() => undefined);
      throw new Error('文件校验失败，请重新下载');
    } catch (lost) {
      if (others.length === 0) throw lost;
      await bringFrom(others);
    }
  }

  async function bring() {
    await Promise.all([folder, workFolder].map(files.makeFolder)).catch(() => undefined);
    await files.remove(unchecked).catch(() => undefined);
    await findPlaces(font).then(bringFrom);
    await files.move(unchecked, `${folder}/${file}`).catch(or('文件保存失败了，请重试'));
    // Renders text that is waiting for this font again.
    EventEmitter.emit(`font-downloaded-${font.id}`, font);
  }

  const forget = () => {
    if (running.get(file) === transfer) running.delete(file);
  };
  const end = () => {
    // Removes the aborted download from the map, so that the next call starts a new one.
    forget();
    isCancelled = true;
    cancel();
  };
  const transfer: Transfer = { done: bring().finally(forget), percent: 0, waiting: new Set(), end };
  running.set(file, transfer);
  return transfer;
}

/** Returns those of the built-in fonts that the browser still has to download. */
export async function comingFonts(fonts: FontRecord[]): Promise<FontRecord[]> {
  const shipped = new Map(fonts.filter(({ isLocal }) => isLocal).map((font) => [font.family!, font]));
  const coming = await Promise.all(
    [...shipped].map(([family, font]) =>
      Promise.race([
        loadBundledFont(family).then(
          () => [],
          () => font,
        ),
        wait(AT_HAND).then(() => font),
      ]),
    ),
  );
  return coming.flat();
}

export function downloadFont(font: FontRecord, report?: Report): FontDownload {
  if (font.isLocal) return { done: loadBundledFont(Fonts.getFont(font).family!).catch(or(failure)), cancel: () => {} };
  const file = plainFileName(font.file);
  if (!file) return { done: Promise.reject(new Error('字体文件错误，请重试')), cancel: () => {} };
  const transfer = running.get(file) ?? start(font, file);
  const waiter = { report };
  transfer.waiting.add(waiter);
  if (transfer.percent > 0) report?.(transfer.percent);

  let giveUp = (_reason: Error): void => {};
  const givenUp = new Promise<never>((_, reject) => (giveUp = reject));
  return {
    done: Promise.race([transfer.done, givenUp]),
    cancel() {
      transfer.waiting.delete(waiter);
      if (transfer.waiting.size === 0) transfer.end();
      giveUp(new Error(failure));
    },
  };
}

/**
 * Starts to load the fonts that a document uses while its editor is still opening. Missing fonts are downloaded from
 * the service.
 */
export function bringFontsOf(document: object): void {
  JSON.stringify(document, (key, value) => {
    if (key === 'font' && typeof value === 'string' && value !== 'default')
      loadBundledFont(Fonts.getFont<FontRecord>(value).family!).catch(() => undefined);
    else if (key === 'font' && value?.file)
      Fonts.loadFont(value)
        .catch(() => downloadFont(value).done)
        .catch(() => undefined);
    return value;
  });
}
