/*
 * Checks `useSentenceSearch` when a cancelled search is answered after a new one has begun.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { useSentenceSearch } from './useSentenceSearch';

it('searches again after the user has cancelled, and ignores the response to the cancelled search', async () => {
  const answers: ((reply: object) => void)[] = [];
  // A request stays pending until its resolver is called, and `answer` takes the oldest first.
  // Without a `photo` no tags are requested, so each search posts just once.
  globalThis.post = jest.fn(() => new Promise<any>((resolve) => answers.push(resolve)));
  const push = jest.fn();
  const navigator = { push } as unknown as Navigator;
  const { result } = renderHook(() => useSentenceSearch({ navigator, matches: true, setSentence: () => undefined }));
  const search = () => act(async () => void result.current());
  const answer = (content: string) => act(async () => answers.shift()!({ sentences: [{ content }] }));

  await search();
  act(() => Siblings.destroy(true));
  await search();
  await answer('一');
  // The one sibling left is the second search's overlay: the late reply neither opens the library
  // nor closes that.
  expect([Siblings.siblings.length, push.mock.calls.length]).toEqual([1, 0]);
  await answer('二');
  expect(push).toHaveBeenCalledWith('sentenceSearch', expect.objectContaining({ sentences: [{ content: '二' }] }));
  expect(Siblings.hasSiblings()).toBe(false);
});
