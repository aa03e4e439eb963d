import type { PickerParams } from '@/models/pickedPictures';
import type { Navigator } from '@/services/navigation/Navigator';

import { handOverPicture } from './handOver';

const image = { uri: 'a.jpg', width: 4, height: 3 };
const colors = { vibrant: '#434d5a' };
const picture = { ...image, dominantColors: colors };

it('lets `onPicture` open the next screen', () => {
  const onPicture = jest.fn();
  const navigator = { pop: jest.fn(), replace: jest.fn() } as unknown as Navigator;
  handOverPicture(image, colors, { _parent: { onPicture } }, navigator);
  expect(onPicture).toHaveBeenCalledWith(picture, navigator);
  expect(navigator.pop).not.toHaveBeenCalled();
  expect(navigator.replace).not.toHaveBeenCalled();
});

it.each<[PickerParams['from'], unknown[][], unknown[][], unknown[][]]>([
  ['template', [[image, colors]], [[]], []],
  ['component-image', [[image, colors]], [[]], []],
  [
    undefined,
    [],
    [],
    [['photoIdentify', { orgImage: picture, preImage: picture, finalImage: picture, imageStyle: 0, force: true }]],
  ],
])('passes on a picture if `from` is %s', (from, selected, pops, replaced) => {
  const selectImage = jest.fn();
  const navigator = { pop: jest.fn(), replace: jest.fn() };
  handOverPicture(image, colors, { from, _parent: { selectImage } }, navigator as unknown as Navigator);
  expect([selectImage.mock.calls, navigator.pop.mock.calls, navigator.replace.mock.calls]).toEqual([
    selected,
    pops,
    replaced,
  ]);
});
