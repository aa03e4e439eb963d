import { Settings } from '@/services/Settings';

import { fallbackSentence, pickFeatureSentence, requestFeatureSentences } from './featureSentences';

it('has a sentence at once, asks once it has been answered no more, and keeps the answer', async () => {
  expect(await pickFeatureSentence()).toBe(fallbackSentence);

  const list = [{ content: '人间有味是清欢。', author: '苏轼' }];
  const taboos = [{ taboo0: { type: 0, content: '登高' } }];
  globalThis.post = jest.fn().mockRejectedValueOnce('away').mockResolvedValue({ list, taboos });
  for (const times of [1, 2, 2]) {
    await requestFeatureSentences();
    expect(post).toHaveBeenCalledTimes(times);
  }
  expect(await pickFeatureSentence()).toEqual(list[0]);
  expect(await Settings.getItem('taboos')).toEqual(taboos);
});
