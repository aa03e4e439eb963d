import { act, renderHook } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { wait } from '@/platform/promises';
import { Settings } from '@/services/Settings';

import { hot, useCategories } from './categories';

jest.mock('@/models/ask', () => ({ ask: jest.fn() }));

const [spring, autumn] = ['春天', '秋天'].map((display_name, place) => ({ id: place + 1, display_name }));
const names = (hook: { result: { current: ReturnType<typeof useCategories> } }) =>
  hook.result.current.categories.map((each) => each.display_name);

it('shows the categories of the last time until the service answers, and never after', async () => {
  const kept = jest
    .spyOn(Settings, 'getItem')
    .mockImplementation(() => wait(20).then(() => ({ category: [hot, spring] }) as any));
  jest.mocked(ask).mockImplementation(() => wait(40).then(() => ({ hotTags: [autumn, spring] })) as any);
  const slow = renderHook(useCategories);
  await act(() => wait(30));
  expect(names(slow)).toEqual(['热门', '春天']);
  await act(() => wait(30));
  expect(names(slow)).toEqual(['热门', '秋天', '春天']);

  jest.mocked(ask).mockImplementation(() => Promise.resolve({ hotTags: [autumn] }) as any);
  const quick = renderHook(useCategories);
  await act(() => wait(40));
  expect(names(quick)).toEqual(['热门', '秋天']);

  kept.mockResolvedValue(null);
  jest.mocked(ask).mockRejectedValue(new Error('Network Error'));
  const offline = renderHook(useCategories);
  await act(() => wait(10));
  expect(offline.result.current).toMatchObject({ categories: [], hasFailed: true });
});
