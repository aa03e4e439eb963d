/*
 * Checks, with a mocked file store, that a file in shared use is removed only after its last use.
 */
import { files } from '@/platform/files';

import { finishedFiles } from './finishedFiles';

jest.mock('@/platform/files', () => ({ files: { remove: jest.fn(async () => undefined) } }));

const removed = () => jest.mocked(files.remove).mock.calls.map(([path]) => path);

it('keeps a finished picture until its editor has released it and its upload has ended', async () => {
  const release = finishedFiles.keep(['made.jpg']);
  let arrive = () => {};
  // The album picture was never kept by an editor, so it isn't counted and must survive.
  const sending = finishedFiles.during(['made.jpg', 'album.jpg'], () => new Promise<void>((done) => (arrive = done)));
  release();
  expect(removed()).toEqual([]);
  arrive();
  await sending;
  expect(removed()).toEqual(['made.jpg']);
});
