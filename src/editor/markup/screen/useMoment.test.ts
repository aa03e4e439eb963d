/*
 * Checks that `useMoment` requests the location permission only when the page shows the place. A
 * bench starts with a template that doesn't, and then gets one that does.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { TemplateBody } from '@/api/catalogue';
import { permissionService } from '@/platform/permissionService';

import { startDocument } from '../edits';
import { MarkupBench } from '../MarkupBench';
import { useMoment } from './useMoment';

jest.mock('../../workbench/showTips');
jest.mock('@/platform/pictureShades', () => ({ pictureShades: async () => [] }));

/**
 * `text` is the default of the entry `text`, which only matters if `html` contains `{text}`.
 */
const page = (html: string, text = ''): TemplateBody => ({
  components: { card: { data: { text: { default: text } }, html } },
  html: '<div><div><component name="card"/></div></div>',
});

it.each([
  ['the markup', page('<span>在{city}</span>')],
  ['a default', page('<span>{text}</span>', '{substring(district,0,2)}')],
  ['a condition', page('<display if="!location">某地</display>')],
])('requests the location permission once %s of another template refers to the place', async (_, template) => {
  globalThis.User = { isLogin: false } as never;
  jest.spyOn(permissionService, 'check').mockResolvedValue('denied');
  const asked = jest.spyOn(permissionService, 'request').mockResolvedValue('denied');
  // The spy may still hold the calls of the previous case.
  asked.mockClear();
  // Here `city` is an ordinary word outside braces and conditions, so it doesn't count as a
  // placeholder.
  const bench = new MarkupBench(startDocument({ template: page('<span>city</span>') }), { date: new Date() });
  bench.bringFonts = async () => undefined;
  renderHook(() => useMoment(bench));
  // Lets pending promises settle before the check.
  await act(async () => undefined);
  expect(asked).not.toHaveBeenCalled();
  await act(async () => bench.setTemplate(template));
  expect(asked.mock.calls).toEqual([['location']]);
});
