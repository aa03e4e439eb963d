/*
 * Checks how a featured sentence is picked when the list can't be loaded, and how often it is
 * requested.
 */
import { Settings } from '@/services/Settings';

import { fallbackSentence, pickFeatureSentence, requestFeatureSentences } from './featureSentences';

it('uses the built-in sentence if the request fails, and requests the list only until it has arrived', async () => {
  const list = [{ content: '人间有味是清欢。', author: '苏轼' }];
  const taboos = [{ taboo0: { type: 0, content: '登高' } }];
  globalThis.post = jest.fn().mockRejectedValueOnce('away').mockResolvedValue({ list, taboos });
  expect(await pickFeatureSentence()).toBe(fallbackSentence);
  expect(await pickFeatureSentence()).toEqual(list[0]);
  await requestFeatureSentences();
  // The failure clears the remembered request, so the second pick posts again; the last call
  // reuses that settled promise.
  expect(post).toHaveBeenCalledTimes(2);
  expect(await Settings.getItem('taboos')).toEqual(taboos);
});
