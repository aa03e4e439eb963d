/** How views reach the workbench that they stand on. */
import { createContext, useContext, useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';

import { DelayedEdit, PendingEdits } from './pendingEdits';
import type { BenchState, Pinched, Workbench } from './Workbench';

type AnyBench = Workbench<any>;

export const BenchContext = createContext<AnyBench | undefined>(undefined);

export function useBench<Bench extends AnyBench = Workbench>(): Bench {
  const bench = useContext(BenchContext);
  if (!bench) throw new Error('No workbench around this view');
  return bench as Bench;
}

/** Draws a view again when what it reads of the workbench around it has changed. */
export const useBenchState = <Value>(read: (state: BenchState<any>) => Value): Value => useStateOf(useBench(), read);

/** The same for views that are given a workbench. */
export function useStateOf<Document extends object, Value>(
  bench: Workbench<Document>,
  read: (state: BenchState<Document>) => Value,
): Value {
  return useSyncExternalStore(bench.subscribe, () => read(bench.state));
}

/** Lets the selected component be pinched beside its box too. */
export function usePinched(isSelected: boolean, pinched: Pinched): void {
  const bench = useBench();
  useEffect(() => (isSelected ? bench.takePinches(pinched) : undefined), [bench, isSelected, pinched]);
}

/**
 * A control's delayed report. What waits is reported when the control goes away, and by its `flush`
 * wherever the control knows that the user has finished, such as on blur.
 *
 *     const finish = useDelayedEdit((text: string) => onChange({ [name]: text }, true), 1000);
 *     finish.set(text);
 */
export function useDelayedEdit<Value>(report: (value: Value) => void, wait: number): DelayedEdit<Value> {
  const edits = useEdits();
  const [edit] = useState(() => new DelayedEdit(report, wait, edits));
  useLayoutEffect(() => edit.reportTo(report));
  useEffect(() => edit.flush, [edit]);
  return edit;
}

/** Those of the workbench around a control; controls can also stand elsewhere. */
export function useEdits(): PendingEdits {
  const bench = useContext(BenchContext);
  const [own] = useState(() => new PendingEdits());
  return bench?.edits ?? own;
}
