import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import ProfileCollegeList from './ProfileCollegeList';

test('ignores the late response to an earlier search', async () => {
  jest.useFakeTimers();
  const answers = new Map<string, (answer: object) => void>();
  globalThis.post = jest.fn(({ data }) => new Promise((resolve) => answers.set(data.search, resolve))) as never;
  renderScreen(<ProfileCollegeList _parent={{ setUniversity: jest.fn() }} />, {});
  // The text field gets the focus only after the screen's transition.
  await act(async () => jest.runAllTimers());
  const search = (text: string) =>
    act(async () => fireEvent.changeText(screen.getByPlaceholderText('搜索大学名称'), text));
  const answer = (text: string) => act(async () => answers.get(text)!({ list: [{ id: 1, school_name: text }] }));

  await search('上海大学');
  await search('北京大学');
  await answer('北京大学');
  await answer('上海大学');
  expect(screen.getByText('北京大学')).toBeTruthy();
  expect(screen.queryByText('上海大学')).toBeNull();
});
