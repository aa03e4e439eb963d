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
