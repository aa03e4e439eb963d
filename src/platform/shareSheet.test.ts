import { Share } from 'react-native';

import { prepareShareSheet } from './shareSheet';
import { system } from './system';

jest.mock('./system', () => ({ system: { os: 'ios' } }));
const open = jest.spyOn(Share, 'share').mockResolvedValue({ action: Share.sharedAction });

const picture = {
  type: 'imageFile' as const,
  title: '',
  description: '',
  thumbImage: '',
  imageUrl: 'file:///poster.jpg',
  webpageUrl: '',
};

it('hands on a picture without a page, and says that a link was shared only where the phone tells', async () => {
  expect(await (await prepareShareSheet(picture))!()).toBe(true);
  expect(open).toHaveBeenLastCalledWith({ url: picture.imageUrl });

  Object.assign(system, { os: 'android' });
  expect(await prepareShareSheet(picture)).toBeUndefined();
  expect(await (await prepareShareSheet({ ...picture, webpageUrl: 'https://site/1' }))!()).toBe(false);
});
