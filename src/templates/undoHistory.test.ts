import { clearUndoHistory, popRedoHistory, popUndoHistory, saveHistory, type StepValues, type UndoHistory } from './undoHistory';

let history: UndoHistory;
const changed = jest.fn();

/** What the canvas shows, which undo and redo must bring back. */
let shown: Record<string, StepValues>;

/**
 * The old values are read from `shown`, so the change must be applied after `saveHistory`.
 */
function edit(time: number, name: string, values: StepValues) {
  jest.setSystemTime(time);
  const before = Object.fromEntries(Object.keys(values).map((key) => [key, shown[name][key]]));
  saveHistory(history, name, before, values);
  Object.assign(shown[name], values);
}

function go(pop: typeof popUndoHistory) {
  const restored = pop(history);
  for (const [name, values] of Object.entries(restored ?? {})) Object.assign(shown[name], values);
  return restored;
}

beforeEach(() => {
  jest.useFakeTimers();
  history = { operationUndoHistory: [], operationHistoryIndex: 0, lastHistorySaveTime: {} };
  shown = { Text1: { color: '#000', size: 1 }, Text2: { size: 12 } };
  changed.mockClear();
  EventEmitter.addListener('working-history-changed', changed);
});
afterEach(() => {
  EventEmitter.removeListener('working-history-changed', changed);
  jest.useRealTimers();
});

// The second edit replaces the newest step without an event, hence two events for three edits. The
// list is then Text1 #000, Text1 #0f0, Text2 12, Text2 20. The second undo passes #0f0, because
// the step after it belongs to Text2, and stops at #000.
it('undoes a drag at once, and steps over other components to what they had before', () => {
  edit(0, 'Text1', { color: '#f00' });
  edit(1000, 'Text1', { color: '#0f0' });
  edit(5000, 'Text2', { size: 20 });
  expect(changed).toHaveBeenCalledTimes(2);

  expect(go(popUndoHistory)).toEqual({ Text2: { size: 12 } });
  expect(go(popUndoHistory)).toEqual({ Text1: { color: '#000' } });
  expect(go(popUndoHistory)).toBeUndefined();
  expect(go(popRedoHistory)).toEqual({ Text1: { color: '#0f0' } });

  // Two steps have been undone, so this edit cuts them off. The list then ends with #0f0, which
  // serves as the value before, and only #fff is added.
  edit(9000, 'Text1', { color: '#fff' });
  expect(go(popRedoHistory)).toBeUndefined();
  expect(go(popUndoHistory)).toEqual({ Text1: { color: '#0f0' } });
  expect(shown).toEqual({ Text1: { color: '#0f0', size: 1 }, Text2: { size: 12 } });
});

it('loses no edit when quick changes of several components and values take turns', () => {
  const start = JSON.stringify(shown);
  edit(0, 'Text1', { color: '#f00' });
  edit(500, 'Text2', { size: 20 });
  edit(1000, 'Text1', { color: '#0f0' });
  edit(1500, 'Text1', { size: 2 });
  edit(2000, 'Text1', { color: '#00f' });
  const end = JSON.stringify(shown);

  // Each edit follows a step of another component or value, so none merge in spite of the short
  // pauses: five edits make ten steps, and each undo crosses one pair.
  for (let step = 0; step < 5; step++) expect(go(popUndoHistory)).toBeDefined();
  expect(JSON.stringify(shown)).toBe(start);
  while (go(popRedoHistory));
  expect(JSON.stringify(shown)).toBe(end);
});

it('records a change that follows quickly on an emptied list, and none without a value before', () => {
  edit(0, 'Text1', { color: '#f00' });
  clearUndoHistory(history);
  // Clearing keeps the save times, so this edit still counts as recent, but there is no step left
  // that it could replace.
  edit(1000, 'Text1', { color: '#0f0' });
  expect(go(popUndoHistory)).toEqual({ Text1: { color: '#f00' } });
  saveHistory(history, 'Text1', {}, { color: '#fff' });
  expect(history.operationHistoryIndex).toBe(0);
  expect(history.operationUndoHistory).toHaveLength(2);
});
