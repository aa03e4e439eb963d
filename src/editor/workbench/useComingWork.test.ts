/*
 * Checks how the global event tag travels: `useComingWork` takes it when a work begins, an effect
 * then empties it, and `publish` passes on the tag that the work has kept.
 */
import { renderHook } from '@testing-library/react-native';

import type { Navigator } from '@/services/navigation/Navigator';
import { takeApart } from '@/templates/draftRecords';

import { type ComingWorkParams, useComingWork } from './useComingWork';

it("gives an event's tag to the work started for it, also when reopened from its draft, but not to later works", () => {
  const push = jest.fn();
  const open = (params: ComingWorkParams = {}) =>
    renderHook(() => useComingWork(params, { push } as unknown as Navigator)).result.current;
  globalThis.defaultWorksPublishTags = '春日';
  const begun = open();
  // Rendering the first hook has already run its effect, so this work begins with an empty tag.
  const later = open();
  const { work } = takeApart(begun.withWork({ version: 'v2', width: 3, height: 4, components: [] }));
  for (const each of [begun, later, open(work)]) each.publish({});
  expect(push.mock.calls.map(([, { defaultTags }]) => defaultTags)).toEqual(['春日', '', '春日']);
});
