/**
 * The undo list of the markup template editor. Each step says which values one component had, so a
 * change is two steps: the values before it, unless they end the list already, and those after it.
 *
 * Changes of one value that follow within three seconds make one step: a slider that is dragged is
 * undone at once.
 */
export type StepValues = Record<string, unknown>;

export type HistoryStep = { componentName: string; params: StepValues }[];

export interface UndoHistory {
  /** Oldest first. */
  operationUndoHistory: HistoryStep[];
  /** How many steps the user has gone back from the newest. */
  operationHistoryIndex: number;
  /** By component and value: when a step of it was recorded, in milliseconds. */
  lastHistorySaveTime: Record<string, number>;
}

/** One component's values, by its name. */
export type RestoredValues = Record<string, StepValues>;

const mergeWindow = 3000;

const announce = () => EventEmitter.emit('working-history-changed');

const isElementChange = (name: string) => /^(add|remove)Element/.test(name);

const hasSameKeys = (one: StepValues, other: StepValues) =>
  Object.keys(one).length === Object.keys(other).length && Object.keys(one).every((key) => key in other);

/** Whether the step holds all these values of the component. Any two fonts count as the same value. */
export function checkHistoryAttributes(name: string, step: HistoryStep, values: StepValues): boolean {
  for (const { componentName, params } of step) {
    if (componentName !== name) return false;
    if (values.font && params.font) return true;
    if (Object.keys(values).some((key) => params[key] === undefined)) return false;
  }
  return true;
}

export function saveHistory(history: UndoHistory, name: string, before: StepValues, after: StepValues): void {
  if (!name) return;
  const undone = history.operationHistoryIndex;
  history.operationHistoryIndex = 0;
  if (Object.keys(before).length === 0) return;

  const steps = history.operationUndoHistory;
  const newest = steps.at(-1);
  const newStep: HistoryStep = [{ componentName: name, params: { ...after } }];
  const mergeKey = `${name}-${isElementChange(name) ? before.name : Object.keys(before)[0]}`;

  const isRecent = Date.now() < (history.lastHistorySaveTime[mergeKey] ?? -Infinity) + mergeWindow;
  const continues = newest?.[0].componentName === name && hasSameKeys(newest[0].params, after);
  if (isRecent && continues && undone === 0) {
    steps[steps.length - 1] = newStep;
    return;
  }

  history.lastHistorySaveTime[mergeKey] = Date.now();
  if (undone > 0) steps.splice(-undone);
  const last = steps.at(-1);
  if (!last || !checkHistoryAttributes(name, last, before)) {
    steps.push([{ componentName: name, params: { ...before } }]);
  }
  if (last && JSON.stringify(last) === JSON.stringify(newStep)) return;
  steps.push(newStep);
  announce();
}

/** Moves one step, and on over steps that only end another component's change. */
function move(history: UndoHistory, direction: 1 | -1): RestoredValues | undefined {
  const steps = history.operationUndoHistory;
  for (;;) {
    const position = history.operationHistoryIndex + direction;
    if (position < 0 || position > steps.length - 1) return undefined;
    history.operationHistoryIndex = position;
    announce();

    const target = steps.length - 1 - position;
    const { componentName, params } = steps[target][0];
    if (Object.keys(params).length === 0) return undefined;
    const left = steps[target + direction];
    if (checkHistoryAttributes(componentName, left, params)) return { [componentName]: params };
  }
}

/** What to put back: the values that one component had before its last change. */
export const popUndoHistory = (history: UndoHistory) => move(history, 1);

export const popRedoHistory = (history: UndoHistory) => move(history, -1);

export function clearUndoHistory(history: UndoHistory): void {
  history.operationUndoHistory = [];
  history.operationHistoryIndex = 0;
  announce();
}
