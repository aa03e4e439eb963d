import { Siblings } from '@/services/Siblings';

import { layOver } from './showTips';

it('waits until a dialogue has gone, and leaves one alone that comes later', () => {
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
