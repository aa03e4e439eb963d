import { fireEvent, render, screen } from '@testing-library/react-native';

import type { MoodRecord } from '@/api/moods';
import type { Navigator } from '@/services/navigation/Navigator';
import { unsentTexts } from '@/services/unsentTexts';

import { renderScreen } from '../../../test/renderScreen';
import { DanmuRow, START } from './DanmuRow';
import { MoodAvatar } from './MoodAvatar';
import { authorName, takeMood } from './moods';
import MoodWallPublish from './MoodWallPublish';

test('shows neither name nor avatar of anonymous authors', () => {
  const told = { id: 1, content: '好', user_name: '听雨', avatar: 'https://a.test/me.jpg', is_anonymous: true };
  const mood = takeMood(told as MoodRecord);
  render(<MoodAvatar of={mood} size={44} />);
  expect(authorName(mood) + JSON.stringify(screen.toJSON())).not.toMatch(/听雨|a\.test/);
});

it('handles a tap on a flying mood, although React Native measures the mood at its starting position', () => {
  takeMood({ id: 2, content: '想家', user_name: '听雨', avatar: '' } as MoodRecord);
  globalThis.User = { isLogin: false } as never;
  const push = jest.fn();
  renderScreen(<DanmuRow ids={[2]} top={0} room={100} navigator={{ push } as unknown as Navigator} />, {});
  const measure = (tell: (...place: number[]) => void) => tell(0, 0, 200, 50, START, 0);
  const touch = { currentTarget: { measure }, persist: () => undefined, nativeEvent: { pageX: 20, pageY: 25 } };
  for (const part of ['Grant', 'Move', 'Release']) fireEvent(screen.getByRole('button'), `responder${part}`, touch);
  expect(push).toHaveBeenCalledWith('preLogin');
});

test.each([
  [true, '匿名'],
  [false, '关闭'],
])('a text that an earlier version stored without the choice is anonymous if the user may be: %s', (isV, choice) => {
  globalThis.User = { isLogin: true, user_id: 7, isV } as never;
  jest.spyOn(unsentTexts, 'get').mockReturnValue('其实很紧张');
  renderScreen(<MoodWallPublish />, {});
  screen.getByDisplayValue('其实很紧张');
  screen.getByText(choice);
});
