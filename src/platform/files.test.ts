import { File } from 'expo-file-system';

import { files } from './files';

it('deletes a partial copy when storage is full', async () => {
  const [photo, copy] = ['photo.jpg', 'pictures/copy.jpg'].map((name) => `${files.documentPath}/${name}`);
  await files.writeText(photo, 'a photo');
  jest.spyOn(File.prototype, 'copy').mockImplementationOnce(async () => {
    await files.writeText(copy, 'a ph');
    throw new Error('No space left on device');
  });
  await expect(files.copy(photo, copy)).rejects.toThrow('No space left');
  expect([await files.exists(photo), await files.exists(copy)]).toEqual([true, false]);
});
