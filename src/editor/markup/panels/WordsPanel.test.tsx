/*
 * Checks that a verse from the library replaces the words and the author of a component together.
 * The bench and the panel are real, but the library is not opened: the test takes the callback
 * from the navigation call and passes a verse to it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { DataField } from '@/api/catalogue';
import { Navigator } from '@/services/navigation/Navigator';

import { BenchContext } from '../../workbench/bench';
import { startDocument } from '../edits';
import { MarkupBench } from '../MarkupBench';
import { fieldsOf } from '../values';
import { openWords } from './WordsPanel';

// In the second case, only the field's `subType` tells that `by` holds the author.
it.each<[string, Partial<DataField>]>([
  ['is marked as such', { dataType: 'sentence-source' }],
  ['is only known by its control', {}],
])('replaces an author who %s when the user chooses a verse from the library', (_, kind) => {
  globalThis.User = { username: '小满' } as never;
  const verse = {
    data: { words: { default: '山光悦鸟性', dataType: 'sentence-content' }, by: { default: '常建', ...kind } } as const,
    fields: [
      { type: 'textarea', name: 'words', subType: 'sentence-content' },
      { type: 'text', name: 'by', subType: 'sentence-source' },
    ] as const,
    html: '<span>{words}{by}</span>',
  };
  const template = {
    components: { verse: { ...verse, fields: [...verse.fields] } },
    html: '<div><component name="verse"/></div>',
  };
  const bench = new MarkupBench(startDocument({ template }), { date: new Date() });
  bench.select('verse');
  openWords(bench);
  render(<BenchContext value={bench}>{bench.state.panel!.draw({})}</BenchContext>);
  // Keeps the navigator from opening a screen and records the arguments.
  const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation();
  fireEvent.press(screen.getByText('从句子库中选取'));
  const [, { setSentence }] = push.mock.lastCall as any;
  act(() => setSentence({ content: '江枫渔火对愁眠', author: '张继', source: '枫桥夜泊' }));
  act(bench.closePanel);
  // `default` holds the value shown now, not the template's. The author is expected in one line
  // with the source.
  const shown = fieldsOf({ name: 'verse' }, bench.state).map((field) => field.default);
  expect(shown).toEqual(['江枫渔火对愁眠', '张继 - 枫桥夜泊']);
});
