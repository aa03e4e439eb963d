/*
 * Checks how `downloadFont` picks a source for a font, verifies the file and shares one transfer
 * between callers. The file operations and the global `post` are mocked, so a test decides when a
 * download ends and which hash it yields. A transfer leaves the map of running downloads when it
 * ends or is cancelled, which lets the tests reuse one file name.
 */
import type { FontRecord } from '@/api/fonts';
import { files } from '@/platform/files';

import { downloadFont } from './fontDownload';

const font = { id: 7, name: '楷', file: 'kai.ttf', url: 'http://a.test/kai.ttf', md5: 'right' };
const download = jest.spyOn(files, 'download');

beforeEach(() => {
  download.mockReset().mockReturnValue({ done: Promise.resolve(), cancel: jest.fn() } as never);
  for (const name of ['makeFolder', 'remove', 'move'] as const)
    jest.spyOn(files, name).mockResolvedValue(undefined as never);
  globalThis.post = jest
    .fn()
    .mockResolvedValue({ fonts: [{ ...font, id: 8, file: '8.ttf', url: 'http://a.test/8.ttf' }, font] });
});

it('downloads nothing if the download is cancelled before it has started', async () => {
  const { done, cancel } = downloadFont(font);
  // This runs before the asynchronous preparation has reached `files.download`, where
  // `isCancelled` then stops the transfer.
  cancel();
  await expect(done).rejects.toThrow('文件下载失败');
  expect(download).not.toHaveBeenCalled();
});

it('stores only a file whose hash matches the one from the server', async () => {
  jest.spyOn(files, 'md5').mockResolvedValueOnce('wrong').mockResolvedValueOnce('right');
  await expect(downloadFont(font).done).rejects.toThrow('文件校验失败');
  expect(files.move).not.toHaveBeenCalled();
  await downloadFont(font).done;
  expect(files.move).toHaveBeenCalledTimes(1);
});

it('shares one download between all callers, and aborts it when the last caller has cancelled', async () => {
  jest.spyOn(files, 'md5').mockResolvedValue('right');
  let arrive = () => {};
  const end = jest.fn();
  download.mockReturnValue({ done: new Promise<void>((resolve) => (arrive = resolve)), cancel: end } as never);
  const page = downloadFont(font);
  // `start` awaits the folders, the cleanup and the font list before it downloads, so the loop
  // yields until then.
  while (download.mock.calls.length === 0) await null;
  download.mock.calls[0][2]!.onProgress!(50, 100);

  const seen = jest.fn();
  const menu = downloadFont(font, seen);
  expect(seen).toHaveBeenCalledWith(50);
  menu.cancel();
  await expect(menu.done).rejects.toThrow('文件下载失败');
  expect(end).not.toHaveBeenCalled();
  arrive();
  await page.done;
  expect(download).toHaveBeenCalledTimes(1);

  const alone = downloadFont(font);
  // The shared download has already been counted, so a second call shows that a new transfer has
  // started.
  while (download.mock.calls.length === 1) await null;
  alone.cancel();
  await expect(alone.done).rejects.toThrow('文件下载失败');
  expect(end).toHaveBeenCalledTimes(1);
});

it('downloads the file that the service lists, whatever URL a document contains', async () => {
  jest.spyOn(files, 'md5').mockResolvedValue('right');
  const { url, md5, ...named } = font;
  const places = async (record: FontRecord) => {
    download.mockClear();
    await downloadFont(record).done;
    return download.mock.calls.map(([address]) => address);
  };
  // A document from another user names a file in the service's list, but with its own URL and hash.
  jest.mocked(files.md5).mockResolvedValueOnce('theirs').mockResolvedValueOnce('right');
  // The hash equals the one in the document, yet it is refused, because only the listed 'right'
  // counts.
  await expect(places({ ...font, id: 9, url: 'http://b.test/kai.ttf', md5: 'theirs' })).rejects.toThrow('文件校验失败');
  expect(await places({ ...font, id: 9, url: 'http://b.test/kai.ttf', md5: 'theirs' })).toEqual([url]);
  // Documents from other versions of the app may contain no URL, name another file, or name a file that the service no
  // longer has.
  expect(await places(named)).toEqual([url]);
  // Neither the file nor the server is in the list, so ID 7 leads to the listed record.
  expect(await places({ ...font, file: 'old.ttf', url: 'http://b.test/old.ttf' })).toEqual([url]);
  // The server is a listed one, so the document's own URL is accepted although ID 9 is unknown.
  expect(await places({ ...font, id: 9, file: 'old.ttf', url: 'http://a.test/old.ttf' })).toEqual([
    'http://a.test/old.ttf',
  ]);
  // `mockClear` in `places` drops the recorded calls but keeps this queued failure. The document's
  // URL is tried first and fails, then the listed record with ID 7 is used.
  download.mockReturnValueOnce({ done: Promise.reject(new Error()), cancel: jest.fn() });
  expect(await places({ ...font, file: 'old.ttf', url: 'http://a.test/old.ttf' })).toEqual([
    'http://a.test/old.ttf',
    url,
  ]);
  await expect(places({ ...font, id: 9, file: '9.ttf', url: 'http://b.test/9.ttf' })).rejects.toThrow('字体文件错误');
});
