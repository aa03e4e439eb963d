import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';

import { GuideTips } from './GuideTips';
import { ImageLightBox, type ImageLightBoxHandle } from './ImageLightBox';

jest.mock('@/widgets/ImageLightBoxNew', () => ({
  ImageLightBoxNew: ({ image, onCancel }: any) => {
    const { Text } = jest.requireActual('react-native');
    return <Text onPress={onCancel}>{image.url}</Text>;
  },
}));

const settle = () => act(async () => void (await new Promise(setImmediate)));

it('shows each tip once, and none the next time', async () => {
  const tips = <GuideTips name="test" tips={['先选一张图', '再写一句话']} />;
  const { unmount } = render(tips);
  await settle();
  for (const tip of ['先选一张图', '再写一句话']) {
    screen.getByText(tip);
    fireEvent.press(screen.getByLabelText('下一条提示'));
  }
  await settle();
  unmount();
  render(tips);
  await settle();
  expect(screen.queryByLabelText('下一条提示')).toBeNull();
});

it('opens the light box with the given picture, and closes it again', () => {
  const box = createRef<ImageLightBoxHandle>();
  render(<ImageLightBox ref={box} />);
  act(() => box.current!.setImageUrl('a.jpg'));
  fireEvent.press(screen.getByText('a.jpg'));
  expect(screen.queryByText('a.jpg')).toBeNull();
});
