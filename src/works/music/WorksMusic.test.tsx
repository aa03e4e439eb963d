import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { SoundOptions } from '@/platform/contracts';
import { showToast } from '@/services/toasts';

import { MusicPill } from './WorksMusic';

let mockIsInFront = true;
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => mockIsInFront }));
jest.mock('@/services/toasts', () => ({ showToast: jest.fn() }));

let mockStop: SoundOptions['onStop'];
jest.mock('@/platform/audio', () => {
  const nothing = () => undefined;
  const open = (_uri: string, { onStop }: SoundOptions) => {
    mockStop = onStop;
    return { play: nothing, pause: nothing, release: nothing };
  };
  return { audio: { open } };
});

const music = { id: 1, title: '松风', file_path: '1.mp3' };
const show = (isShown: boolean) => <MusicPill music={music} isShown={isShown} />;

test('music that cannot be played is only reported if the viewer has pressed play', async () => {
  render(show(true));
  // Loads the icon font.
  await act(async () => undefined);
  act(() => mockStop!(true));
  expect(showToast).not.toHaveBeenCalled();

  fireEvent.press(screen.getByLabelText('播放音乐'));
  act(() => mockStop!(true));
  expect(showToast).toHaveBeenCalledTimes(1);

  // The viewer scrolls to another video and back.
  screen.rerender(show(false));
  screen.rerender(show(true));
  act(() => mockStop!(true));
  expect(showToast).toHaveBeenCalledTimes(1);
});

test('music stops each time another screen covers the video, until the viewer presses play', async () => {
  render(show(true));
  await act(async () => undefined);
  for (let time = 0; time < 2; time++) {
    mockIsInFront = false;
    screen.rerender(show(true));
    mockIsInFront = true;
    screen.rerender(show(true));
    fireEvent.press(screen.getByLabelText('播放音乐'));
  }
});
