/*
 * Opens the share sheet for a picture and a link with the system's modules mocked. The steps build
 * on each other: `system` is switched from iOS to Android midway, and the calls of `open` are
 * counted across both.
 */
import { shareAsync } from 'expo-sharing';
import { Share } from 'react-native';

import { files } from './files';
import { prepareShareSheet } from './shareSheet';
import { system } from './system';

jest.mock('./system', () => ({ system: { os: 'ios' } }));
jest.mock('expo-sharing', () => ({ shareAsync: jest.fn() }));
jest.spyOn(files, 'copy').mockResolvedValue();
const open = jest.spyOn(Share, 'share').mockResolvedValue({ action: Share.sharedAction });

const picture = {
  type: 'imageFile' as const,
  title: '',
  description: '',
  thumbImage: '',
  imageUrl: 'file:///poster.jpg',
  webpageUrl: '',
};

it('shares pictures and links, and reports success only if the system does', async () => {
  expect(await (await prepareShareSheet(picture))!()).toBe(true);
  expect(open).toHaveBeenLastCalledWith({ url: picture.imageUrl });

  // `prepareShareSheet` reads `system.os` at each call, so changing the shared mock object is
  // enough.
  Object.assign(system, { os: 'android' });
  // `open` still resolves with `sharedAction`, yet the result is false, because Android's outcome
  // is ignored.
  expect(await (await prepareShareSheet({ ...picture, webpageUrl: 'https://site/1' }))!()).toBe(false);
  expect(open).toHaveBeenCalledTimes(2);

  // On Android, React Native's share sheet doesn't support pictures.
  expect(await (await prepareShareSheet(picture))!()).toBe(false);
  // Still one call from iOS and one for the link: the picture went to `shareAsync`.
  expect(open).toHaveBeenCalledTimes(2);
  expect(shareAsync).toHaveBeenCalledWith(expect.stringMatching(/^file:.*\.jpg$/), { mimeType: 'image/*' });
});
