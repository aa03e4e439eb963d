/*
 * Presses controls by their labels and checks what ends up in the document. Each test starts a
 * real `MarkupBench` with a small template and selects a component first, because the controls are
 * drawn from the fields of the selection.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { BenchContext } from '../../workbench/bench';
import { startDocument } from '../edits';
import { MarkupBench, useFields } from '../MarkupBench';
import { EditorMenu } from './EditorMenu';
import { FieldControl } from './FieldControl';

const Color = () => useFields().map((field) => <FieldControl key={field.name} field={field} />);

// `80` is kept as it is. A colour with `00` counts as having no opacity, so `ColorControl` falls
// back to the field's own: 255 / 2.55 = 100 percent, which gives `ff`.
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

test('a text keeps the size that was set directly before another text was selected', () => {
  const words = {
    data: { size: { default: 20 } },
    fields: [{ type: 'size', name: 'size', subject: '文字大小', min: 10, max: 60 } as const],
    html: '<span/>',
  };
  const html = '<div><component name="verse"/><component name="title"/></div>';
  const bench = new MarkupBench(startDocument({ template: { components: { verse: words, title: words }, html } }), {
    date: new Date(),
  });
  bench.select('verse');
  // `EditorMenu` renders the size control only while its page is open.
  bench.openPage('sizes');
  render(
    <BenchContext value={bench}>
      <EditorMenu />
    </BenchContext>,
  );
  fireEvent.press(screen.getByLabelText('增大文字大小'));
  // The selection changes right after the press. `SizeControl` passes on the selection from its
  // own rendering, so the value still belongs to `verse`.
  act(() => bench.select('title'));
  const { verse, title } = bench.state.document.components;
  // One press adds a step of 1 to the default of 20, as the maximum of 60 is above 1. `title` has
  // stored no size of its own.
  expect([verse.values.size, title.values.size, bench.state.steps.length]).toEqual([21, undefined, 2]);
});
