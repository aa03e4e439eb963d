import { render, screen } from '@testing-library/react-native';

import type { MoodRecord } from '@/api/moods';

import { MoodAvatar } from './MoodAvatar';
import { authorName, takeMood } from './moods';

test.each([true, 1, '1'])('who is anonymous by the flag %p shows neither name nor picture', (is_anonymous) => {
  const told = { id: 1, content: '好', user_name: '听雨', avatar: 'https://a.test/me.jpg', is_anonymous };
  const mood = takeMood(told as MoodRecord);
  render(<MoodAvatar of={mood} size={44} />);
  expect(authorName(mood) + JSON.stringify(screen.toJSON())).not.toMatch(/听雨|a\.test/);
});
