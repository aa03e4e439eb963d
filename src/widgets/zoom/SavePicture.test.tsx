import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { capture } from '@/platform/capture';
import { pictures } from '@/platform/pictures';
import { Permissions } from '@/services/Permissions';

import { SavePicture } from './SavePicture';

jest.mock('@/platform/album', () => ({ album: { save: jest.fn() } }));
jest.mock('@/services/tools/feedback', () => ({ toast: jest.fn() }));

it('captures a picture at the size of its file, and scales a huge one down while loading', async () => {
  jest.spyOn(Permissions, 'requestPhotos').mockResolvedValue(undefined as never);
  jest.spyOn(pictures, 'cache').mockResolvedValue('/cache/a.jpg');
  jest.spyOn(pictures, 'measure').mockResolvedValue({ width: 14_000, height: 9000 });
  const view = jest.spyOn(capture, 'view').mockResolvedValue({ uri: '/b.jpg', width: 1, height: 1 });
  const onEnd = jest.fn();
  render(<SavePicture uri="https://a.test/a.jpg" onEnd={onEnd} />);
  await act(async () => undefined);
  const shown = screen.UNSAFE_getAllByType(Image);
  expect(shown[0].props.resizeMethod).toBe('resize');
  await act(async () => shown.forEach((image) => fireEvent(image, 'load')));
  expect(view).toHaveBeenCalledWith(expect.anything(), { width: 14_000, height: 9000, format: 'JPEG' });
  expect(onEnd).toHaveBeenCalled();
});
