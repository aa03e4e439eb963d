/*
 * Drives the canvas through a real bench that holds a small template of two components. Each test
 * opens its own bench, changes it by presses on the screen or by calls to the bench, and then
 * looks at the screen, the selection or the document. Calls that change the bench run inside act,
 * so that the drawing has caught up before the next look.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { TemplateBody } from '@/api/catalogue';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';

import { BenchContext } from '../../workbench/bench';
import { startDocument } from '../edits';
import { fieldsOf } from '../values';
import { WorkingBench } from '../WorkingBench';
import { WorkingCanvas } from './WorkingCanvas';

/**
 * The note repeats the card's city2, so one value shows in two places. Text "a" forbids some
 * controls, and "c" has no words at all.
 */
const template: TemplateBody = {
  name: 'card',
  viewbox: { width: 300, height: 300 },
  components: {
    card: {
      data: { city2: { default: '某地' }, chineseStyle: { default: '' } },
      html: `<touchable><span>{city2}</span></touchable>
        <text name="a" width="80" font-size="9" letter-spacing="0" disable-fields="font, align">春 <b></text><text name="b">夏</text><text name="c"></text>`,
    },
    note: { data: { words: { default: '' } }, html: '<touchable><span>{component.card.city2}！</span></touchable>' },
  },
  html: '<div><div><component name="card"/></div><div><component name="note"/></div>{elements}</div>',
};

function open() {
  globalThis.User = { username: '小满', avatar: '' } as never;
  // Months count from zero here, so this is 8 March.
  const bench = new WorkingBench(startDocument({ template }), { date: new Date(2024, 2, 8) });
  render(
    <BenchContext value={bench}>
      <WorkingCanvas />
    </BenchContext>,
  );
  return bench;
}

it('shows the place once it is known, and what somebody writes in its stead, also where others show it', () => {
  const bench = open();
  act(() => bench.setMoment({ place: { city: '苏州市' } }));
  // A plain string has to match a whole text: with the exclamation mark it finds the note, without
  // it the card.
  expect(screen.getByText('苏州！')).toBeTruthy();
  fireEvent.press(screen.getByText('苏州'));
  expect(bench.selection()).toEqual({ name: 'card', text: undefined });
  act(() => bench.setValues({ city2: '姑苏' }));
  // A place that becomes known later must not replace what was written by hand.
  act(() => bench.setMoment({ place: { city: '杭州市' } }));
  expect(screen.getByText('姑苏！')).toBeTruthy();
});

it('changes one text of a drawing by itself, with the controls that the drawing allows', () => {
  const bench = open();
  fireEvent.press(screen.getByText('春'));
  expect(bench.selection()).toEqual({ name: 'card', text: 'card-Text-a' });
  const fields = fieldsOf(bench.selection()!, bench.state);
  expect(fields.map(({ name }) => name)).toEqual(expect.arrayContaining(['size', 'width', 'text']));
  expect(fields.map(({ name }) => name)).not.toContain('font');
  // The markup has the string "0", while the control gets a number.
  expect(fields.find(({ name }) => name === 'letterSpacing')?.default).toBe(0);
  act(() => bench.setValues({ text: '秋' }));
  expect(screen.getByText('秋')).toBeTruthy();
  // The neighbouring text in the same component keeps its words.
  expect(screen.getByText('夏')).toBeTruthy();
  act(bench.undo);
  expect(screen.getByText('春')).toBeTruthy();
});

it('takes hints out of the finished picture, and texts into which nobody has written', () => {
  const bench = open();
  const { Rectangle, Text, Image, Location } = ElementRegistry;
  for (const element of [Text, Image, Location, Rectangle])
    act(() => bench.addElement(element!, element === Rectangle));
  expect(screen.getByText(/单击设置矩形格式/)).toBeTruthy();
  expect(screen.getByText(/未获取到地址/)).toBeTruthy();
  act(bench.clearSelected);
  act(() => bench.removeUnwritten());
  expect(screen.queryByText(/单击|未获取/)).toBeNull();
  // The rectangle stays although its hint is gone. Its name is made when it is added, so only a
  // part of it can be compared.
  expect(Object.keys(bench.state.document.components)).toEqual(['card', 'note', expect.stringContaining('Rectangle')]);
});

it('makes one step of quick changes of the same value, and keeps another between them', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(10_000);
  const bench = open();
  const change = (values: object, time: number) => {
    now.mockReturnValue(time);
    act(() => bench.setValuesOf({ name: 'card' }, values));
  };
  change({ city2: 'a' }, 10_000);
  // Two seconds after "a" and of the same entry, so both become one step.
  change({ city2: 'b' }, 12_000);
  change({ chineseStyle: 'x' }, 12_100);
  // Close in time to "b", but chineseStyle came between, so this is a step of its own. The first
  // undo leads back to "b", the second takes "x" away, and the third removes "b" and "a" together.
  change({ city2: 'c' }, 12_200);
  act(bench.undo);
  expect(bench.state.document.components.card.values).toEqual({ city2: 'b', chineseStyle: 'x' });
  act(bench.undo);
  act(bench.undo);
  expect(bench.state.document.components.card.values).toEqual({});
  now.mockRestore();
});

it('leads back from another template to the picture as it was', () => {
  const bench = open();
  act(() => bench.setValuesOf({ name: 'card' }, { city2: '姑苏' }));
  act(() =>
    bench.setTemplate({ name: 'other', viewbox: { width: 300, height: 300 }, html: '<div><span>空</span></div>' }),
  );
  // The new template has no card, so its words leave the screen. Undo has to bring back layout and
  // values alike.
  expect(screen.queryByText('姑苏')).toBeNull();
  act(bench.undo);
  expect(screen.getByText('姑苏')).toBeTruthy();
  act(bench.redo);
  expect(screen.getByText('空')).toBeTruthy();
});
