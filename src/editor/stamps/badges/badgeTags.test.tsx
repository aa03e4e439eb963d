/*
 * Renders badge tags from template markup and compares the distinct words in the rendered tree.
 */
import { Markup } from '@/templates/markup/Markup';
import { parseMarkup } from '@/templates/markup/tree';

import { renderScreen } from '../../../../test/renderScreen';
import { badgeTags } from './badgeTags';

test.each(['svg', 'html'])('a template draws badges by the tag %s; one that nobody knows leaves no trace', (tag) => {
  // Months count from 0, so this is Friday, 8 March 2024. The clock is fixed because a badge
  // without a given day shows today.
  jest.useFakeTimers({ now: new Date(2024, 2, 8, 12) });
  const markup = `<${tag} name="B5" width="60" height="100"></${tag}><${tag} name="Z9"></${tag}>`;
  const { toJSON } = renderScreen(<Markup nodes={parseMarkup(markup)} tags={badgeTags} />, {});
  // The letters' glow is made of them.
  const words = new Set(JSON.stringify(toJSON()).match(/"content":"[^"]+"/g));
  expect([...words]).toEqual(['FRI', '08', '2024-3'].map((text) => `"content":"${text}"`));
});
