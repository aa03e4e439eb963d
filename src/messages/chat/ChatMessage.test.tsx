import { render, screen } from '@testing-library/react-native';

import { deployment } from '@/platform/deployment';

import { ChatMessage } from './ChatMessage';
import type { ChatLine } from './lines';

test.each([
  ['https://ours.test', true],
  ['https://elsewhere.test', false],
])('a picture from %s is loaded: %s', (host, isFetched) => {
  jest.spyOn(deployment, 'get').mockImplementation((name) => (name === 'imageHost' ? 'https://ours.test' : ''));
  const attachment = { type: 'image', uri: `${host}/moon.jpg`, width: 3, height: 2 };
  const line = { from: '5-a', text: '不支持的消息', attributes: { attachment } } as ChatLine;
  render(<ChatMessage line={line} talk={{} as never} partner={{ user_id: 5 }} />);
  expect(screen.queryAllByLabelText('查看图片')).toHaveLength(isFetched ? 1 : 0);
  expect(screen.queryAllByText(line.text)).toHaveLength(isFetched ? 0 : 1);
});
