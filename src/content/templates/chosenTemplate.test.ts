/*
 * Checks that a new picture begins with the image picker, both without a receiving editor and when
 * `startFromTemplate` overrules an editor that could take the template.
 */
import type { WholeTemplate } from '@/api/templates';
import type { Navigator } from '@/services/navigation/Navigator';

import { applyTemplate } from './chosenTemplate';

/**
 * The empty tags rule out the sentence tag as the reason for a new picture.
 */
const template = { id: 7, tags: [] as string[], content: { html: '<view />' } } as WholeTemplate;

it.each([
  ['no editor receives it', {}],
  ['it starts a new picture', { startFromTemplate: true, _parent: { setTemplate: jest.fn() } }],
])('asks for a photo for the chosen template when %s', (_, target) => {
  const push = jest.fn();
  applyTemplate(template, target, { push } as unknown as Navigator);
  expect(push).toHaveBeenCalledWith('imagePicker', expect.anything());
});
