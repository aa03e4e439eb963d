import { ImageManipulator } from 'expo-image-manipulator';

import { pictures } from './pictures';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('expo-image-manipulator', () => ({ ImageManipulator: { manipulate: jest.fn() }, SaveFormat: {} }));
// What Android's views say of a large picture.
jest.mock('react-native/Libraries/Image/Image', () => ({
  __esModule: true,
  default: { getSize: async () => ({ width: 2000, height: 1500 }) },
}));

it('cuts by the true size of a picture, not by the one that Android shrinks it to', async () => {
  const saveAsync = async () => ({ uri: 'file:///cut.jpg', width: 500, height: 500 });
  const picture = { crop: jest.fn(), renderAsync: async () => ({ width: 4000, height: 3000, saveAsync }) };
  picture.crop.mockReturnValue(picture);
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(picture as any);
  expect(await pictures.measure('/photo.jpg')).toEqual({ width: 4000, height: 3000 });
  await pictures.crop('/photo.jpg', { x: 3000, y: 2000, width: 500, height: 500 });
  expect(picture.crop).toHaveBeenCalledWith({ originX: 3000, originY: 2000, width: 500, height: 500 });
});
