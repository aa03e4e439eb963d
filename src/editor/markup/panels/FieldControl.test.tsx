import { fireEvent, render, screen } from '@testing-library/react-native';

import { BenchContext } from '../../workbench/bench';
import { startDocument } from '../edits';
import { MarkupBench, useFields } from '../MarkupBench';
import { FieldControl } from './FieldControl';

const Color = () => useFields().map((field) => <FieldControl key={field.name} field={field} />);

test.each([
  ['#11223380', '#f6d13380'],
  ['#112233', '#f6d133ff'],
  ['#11223300', '#f6d133ff'],
])('a traditional colour keeps the opacity of the previous colour: %s', (before, after) => {
  globalThis.User = { username: '小满' } as never;
  const badge = {
    data: { color: { default: before } },
    fields: [{ type: 'color', name: 'color', colorType: 'chinese-styles', opacity: 255 } as const],
    html: '<span/>',
  };
  const html = '<div><component name="badge"/></div>';
  const bench = new MarkupBench(startDocument({ template: { components: { badge }, html } }), { date: new Date() });
  bench.select('badge');
  render(
    <BenchContext value={bench}>
      <Color />
    </BenchContext>,
  );
  fireEvent.press(screen.getByLabelText('明黄'));
  expect(bench.state.document.components.badge.values.color).toBe(after);
});
