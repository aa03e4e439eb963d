import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { ScaledPicture } from './ScaledPicture';

it('asks again for a picture that the line kept back', () => {
  jest.useFakeTimers();
  const size = { width: 100, height: 100 };
  render(<ScaledPicture source={{ uri: 'https://pictures/a.jpg' }} resizeMode="cover" pixels={size} style={size} />);
  const image = () => screen.UNSAFE_getByType(Image);
  const failed = image().instance;
  fireEvent(image(), 'error');
  act(() => jest.advanceTimersByTime(1000));
  expect(image().instance).not.toBe(failed);
});
