/*
 * Confirms a preview on Android and checks the size that reaches the callback.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { PickedImage } from '@/models/pickedPictures';
import { pictures } from '@/platform/pictures';
import { Siblings } from '@/services/Siblings';

import { previewToConfirm } from './AssetPreview';

// On other systems, asSeen returns the picture without measuring it.
jest.mock('@/platform/system', () => ({
  system: { ...jest.requireActual('@/platform/system').system, os: 'android' },
}));

it("passes on the displayed size of a photo, even if Android's album returns width and height swapped", async () => {
  // Upright, whereas the album reports 4000 x 3000. Only the orientation is taken from here, so
  // 3000 x 4000 is expected, not 1500 x 2000.
  jest.spyOn(pictures, 'measure').mockResolvedValue({ width: 1500, height: 2000 });
  const confirm = jest.fn();
  previewToConfirm({ id: '1', uri: 'content://1', width: 4000, height: 3000 } as PickedImage, confirm);
  render(Siblings.siblings[0].element as React.ReactElement);
  // The callback runs in a promise chain, which the async act lets finish.
  await act(async () => fireEvent.press(screen.getByText('确定')));
  expect(confirm).toHaveBeenCalledWith(expect.objectContaining({ width: 3000, height: 4000 }));
});
