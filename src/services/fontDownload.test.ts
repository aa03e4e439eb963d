import { files } from '@/platform/files';

import { downloadFont } from './fontDownload';

const font = { id: 7, name: '楷', file: 'kai.ttf', url: 'http://a.test/kai.ttf', md5: 'right' };
const download = jest.spyOn(files, 'download');

beforeEach(() => {
  download.mockReset().mockReturnValue({ done: Promise.resolve(), cancel: jest.fn() } as never);
  for (const name of ['makeFolder', 'remove', 'move'] as const)
    jest.spyOn(files, name).mockResolvedValue(undefined as never);
});

it('fetches nothing when it is cancelled before it has begun', async () => {
  const { done, cancel } = downloadFont(font);
  cancel();
  await expect(done).rejects.toThrow('文件下载失败');
  expect(download).not.toHaveBeenCalled();
});

it('keeps only the file that the server means', async () => {
  jest.spyOn(files, 'md5').mockResolvedValueOnce('wrong').mockResolvedValueOnce('right');
  await expect(downloadFont(font).done).rejects.toThrow('文件校验失败');
  expect(files.move).not.toHaveBeenCalled();
  await downloadFont(font).done;
  expect(files.move).toHaveBeenCalledTimes(1);
});

it('is one transfer for all who wait, and ends when the last one has given up', async () => {
  jest.spyOn(files, 'md5').mockResolvedValue('right');
  let arrive = () => {};
  const end = jest.fn();
  download.mockReturnValue({ done: new Promise<void>((resolve) => (arrive = resolve)), cancel: end } as never);
  const page = downloadFont(font);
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
  while (download.mock.calls.length === 1) await null;
  alone.cancel();
  await expect(alone.done).rejects.toThrow('文件下载失败');
  expect(end).toHaveBeenCalledTimes(1);
});

it('looks up by its id where a font comes from, when a document of another version names it', async () => {
  jest.spyOn(files, 'md5').mockResolvedValue('right');
  globalThis.post = jest.fn().mockResolvedValue({ fonts: [{ ...font, id: 8, url: 'http://a.test/8.ttf' }, font] });
  const { url, md5, ...named } = font;
  await downloadFont(named).done;
  expect(download).toHaveBeenCalledWith(url, expect.anything(), expect.anything());
  await expect(downloadFont({ ...named, id: 9, file: '9.ttf' }).done).rejects.toThrow('字体文件错误');

  // Another service has it somewhere else.
  download.mockReturnValueOnce({ done: Promise.reject(new Error()), cancel: jest.fn() });
  await downloadFont({ ...font, url: 'http://b.test/kai.ttf' }).done;
  expect(download).toHaveBeenLastCalledWith(url, expect.anything(), expect.anything());
});
