import { Siblings } from '@/services/Siblings';

import { toast } from '@/services/tools/feedback';

import { layOver, showTips } from './showTips';

jest.mock('@/services/tools/feedback', () => ({ toast: jest.fn() }));

it('shows hints that are strings, and ignores everything else', async () => {
  const tips = [{ tips: '双击换一句' }, ['长按'], 7, '双指缩放'];
  for (const [at, each] of tips.entries()) await showTips('template', { name: `${at}`, tips: each as string });
  expect(jest.mocked(toast).mock.calls.map(([text]) => text)).toEqual(['双指缩放']);
});

it('shows an overlay once the open dialogue has closed, and never closes a later dialogue', () => {
  const shown = () => Siblings.siblings.map(({ element }) => element);
  Siblings.show('fonts');
  const takeAway = layOver('tips');
  expect(shown()).toEqual(['fonts']);
  Siblings.destroy(true);
  expect(shown()).toEqual(['tips']);
  Siblings.show('fonts');
  takeAway();
  expect(shown()).toEqual(['fonts']);
  Siblings.destroy();
  expect(shown()).toEqual([]);
});
