import { TemplateData } from '@/templates/TemplateData';

import { DelayedEdit } from '../../controls/pendingEdits';
import type { DocumentComponent, PhotoDocument } from '../document/types';
import { CanvasEditor } from './CanvasEditor';

const component = (id: string, more: Partial<DocumentComponent> = {}) => ({
  id, type: 'text', data: {}, style: {}, position: { x: 10, y: 20 }, ...more,
}) as DocumentComponent;
const photo = component('image', { type: 'image', isDefault: true, data: { uri: 'a.jpg' }, viewbox: { width: 900, height: 600 } });
const start: PhotoDocument = { width: 1080, height: 1440, components: [photo, component('a'), component('b')] };

const events: string[] = [];
const onChange = jest.fn();
const reports = jest.fn();
let canvas: CanvasEditor;

EventEmitter.addListener('pe-hide-editor', () => void events.push('hide'));
EventEmitter.addListener('pe-reset-canvas', () => canvas.onCanvasReset());
EventEmitter.addListener('pe-update-template-history', reports);

beforeEach(() => {
  jest.useFakeTimers();
  TemplateData.clearTemplateHistory();
  canvas = new CanvasEditor(start, { index: 2, onChange });
  events.length = 0;
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

const turn = (id: string, rotate: number) => canvas.onComponentUpdate(component(id, { rotate }));
const angleOf = (id: string) => canvas.state.document.components.find((each) => each.id === id)?.rotate;

it('makes one step of each change, tells of it and forgets what was undone', () => {
  for (const angle of [1, 2, 3, 4]) turn('a', angle);
  canvas.undo();
  canvas.undo();
  expect(angleOf('a')).toBe(2);
  turn('a', 9);
  expect(canvas.state.steps.map(({ document }) => document.components[1].rotate)).toEqual([undefined, 1, 2, 9]);
  expect(reports).toHaveBeenLastCalledWith({ histories: 4, currentIndex: 4 }, 2);
  expect(onChange).toHaveBeenLastCalledWith(canvas.state.document);
});

it('stops at both ends without a word', () => {
  canvas.undo();
  canvas.redo();
  expect([reports, onChange].map(({ mock }) => mock.calls)).toEqual([[], []]);
});

it("keeps a component's panel open while its own steps are undone", () => {
  turn('a', 1);
  turn('b', 1);
  turn('b', 2);
  canvas.onComponentSelected('b');
  canvas.undo();
  expect([events, canvas.state.selectedComponentId]).toEqual([[], 'b']);
  canvas.undo();
  expect([events, canvas.state.selectedComponentId]).toEqual([['hide'], '']);
});

it('ends the selection of a component that a step takes away', () => {
  turn('a', 1);
  canvas.onComponentDuplicate(component('a'));
  canvas.undo();
  expect(canvas.state.selectedComponentId).toBe('');

  canvas.onComponentDelete(component('b'));
  canvas.undo();
  canvas.onComponentSelected('b');
  events.length = 0;
  canvas.redo();
  expect([events, canvas.state.selectedComponentId]).toEqual([['hide'], '']);
});

it('duplicates a component with what a control still holds back', () => {
  new DelayedEdit((rotate: number) => turn('a', rotate), 1000).set(45);
  canvas.onComponentDuplicate(component('a'));
  expect(canvas.state.document.components.at(-1)!.rotate).toBe(45);
});

it('undoes and redoes the size of the canvas', () => {
  canvas.onCanvasChange({ width: 1080, height: 1080 });
  expect([canvas.state.document.height, canvas.state.steps.length]).toEqual([1080, 1]);
  canvas.onCanvasChange({ width: 1080, height: 1000 }, true);
  canvas.undo();
  expect(canvas.state.document.height).toBe(1440);
  canvas.redo();
  expect(canvas.state.document).toMatchObject({ height: 1000, components: [{}, { position: { y: -200 } }, {}] });
});

it('takes in what a control still holds back before it undoes, and drops what comes for a deleted component', () => {
  const slider = new DelayedEdit((rotate: number) => turn('a', rotate), 300);
  slider.set(45);
  canvas.undo();
  expect([angleOf('a'), canvas.state.steps.length]).toEqual([undefined, 2]);

  slider.set(50);
  canvas.onComponentDelete(component('a'));
  jest.runAllTimers();
  expect(canvas.state.document.components.map(({ id }) => id)).toEqual(['image', 'b']);
  expect(canvas.state.steps).toHaveLength(2);
});

it('makes one step of a size and a place', () => {
  canvas.moveWith('a', { x: 1, y: 2 }, () => canvas.onComponentUpdate(component('a', { style: { width: 50 } })));
  expect(canvas.state.document.components[1]).toMatchObject({ position: { x: 1, y: 2 }, style: { width: 50 } });
  expect(canvas.state.steps).toHaveLength(2);
});

it('selects what was added or duplicated, on top', () => {
  canvas.onAddSentence({ content: '床前明月光', author: '李白' });
  const [words] = canvas.state.document.components.slice(-2);
  expect([canvas.state.selectedComponentId, canvas.state.steps.length]).toEqual([words.id, 2]);

  canvas.onComponentDuplicate(component('a', { name: 'a' }));
  const copy = canvas.state.document.components.at(-1)!;
  expect(canvas.state.selectedComponentId).toBe(copy.id);
  expect(copy.position!.x).toBeGreaterThan(10);
  expect(canvas.state.steps.at(-1)!.componentId).toBe('a');
});

it('hands out the document with its photo', () => {
  expect(canvas.getDocument()).toEqual({ ...start, version: 'v2', defaultImage: { uri: 'a.jpg', width: 900, height: 600 } });
  canvas.replace({ ...start, components: [] });
  expect(canvas.getDocument().defaultImage).toEqual({});
});

it('adds a signature for its look when there is none, and keeps the look through undo and redo', () => {
  canvas.changeWatermark({ size: 100 }, false);
  canvas.changeWatermark({ color: '#ff0000' });
  expect(canvas.state.document.components.slice(3)).toMatchObject([{ type: 'watermark' }]);
  expect(canvas.state.steps).toHaveLength(2);
  turn('a', 5);
  canvas.undo();
  canvas.changeWatermark({ size: 50 });
  canvas.redo();
  expect(canvas.getDocument().watermark).toEqual({ size: 50, color: '#ff0000' });
});
