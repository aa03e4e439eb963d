/*
 * Checks the order in which `useCategories` takes its two sources: storage before the service, the
 * service before storage, and a run in which neither delivers categories. Both reads are replaced
 * by promises that the test resolves itself.
 */
import { act, renderHook } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { Settings } from '@/services/Settings';

import { hot, useCategories } from './categories';

jest.mock('@/models/ask', () => ({ ask: jest.fn() }));

const [spring, autumn] = ['春天', '秋天'].map((display_name, index) => ({ id: index + 1, display_name }));
const names = (hook: { result: { current: ReturnType<typeof useCategories> } }) =>
  hook.result.current.categories.map((each) => each.display_name);

it('shows the stored categories until the service responds, and never afterwards', async () => {
  const kept = jest.spyOn(Settings, 'getItem');
  /**
   * Starts to load the categories. `restore` and `answer` resolve the reads from local storage and from the service.
   */
  function open() {
    // These placeholders are replaced at once: a promise runs its executor synchronously, so the
    // returned object already holds the real resolvers.
    let restore = (_: object) => {};
    let answer = (_: object) => {};
    kept.mockReturnValue(new Promise((resolve) => (restore = resolve)) as any);
    jest.mocked(ask).mockReturnValue(new Promise((resolve) => (answer = resolve)) as any);
    return { hook: renderHook(useCategories), restore, answer };
  }
  const slow = open();
  await act(async () => slow.restore({ category: [hot, spring] }));
  expect(names(slow.hook)).toEqual(['热门', '春天']);
  // The fresh answer replaces the stored list instead of being merged into it, and `hot` is put in
  // front.
  await act(async () => slow.answer({ hotTags: [autumn, spring] }));
  expect(names(slow.hook)).toEqual(['热门', '秋天', '春天']);

  const quick = open();
  await act(async () => quick.answer({ hotTags: [autumn] }));
  // The late stored list contains 春天, which must not show up.
  await act(async () => quick.restore({ category: [hot, spring] }));
  expect(names(quick.hook)).toEqual(['热门', '秋天']);

  kept.mockResolvedValue(null);
  jest.mocked(ask).mockRejectedValue(new Error('Network Error'));
  const offline = renderHook(useCategories);
  // An empty `act` lets the pending promise callbacks and their state updates finish before the
  // check.
  await act(async () => undefined);
  expect(offline.result.current).toMatchObject({ categories: [], hasFailed: true });
});
