import { renderHook } from '@testing-library/react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import { useComingWork } from './useComingWork';

it("gives an event's tag to the work that was begun for it, and to no later one", () => {
  const push = jest.fn();
  const open = () => renderHook(() => useComingWork({}, { push } as unknown as Navigator)).result.current;
  globalThis.defaultWorksPublishTags = '春日';
  for (const work of [open(), open()]) work.publish({});
  expect(push.mock.calls.map(([, { defaultTags }]) => defaultTags)).toEqual(['春日', '']);
});
