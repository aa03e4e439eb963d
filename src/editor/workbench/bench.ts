/** The context and the hooks with which views access the surrounding workbench. */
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

/** Returns a value from the state of the surrounding workbench, and re-renders the view when this value changes. */
export const useBenchState = <Value>(read: (state: BenchState<any>) => Value): Value => useStateOf(useBench(), read);

/** Like `useBenchState`, for views that receive the workbench as an argument. */
export function useStateOf<Document extends object, Value>(
  bench: Workbench<Document>,
  read: (state: BenchState<Document>) => Value,
): Value {
  return useSyncExternalStore(bench.subscribe, () => read(bench.state));
}

/** Lets the user pinch the selected component even if the fingers don't touch it. */
export function usePinched(isSelected: boolean, pinched: Pinched): void {
  const bench = useBench();
  useEffect(() => (isSelected ? bench.takePinches(pinched) : undefined), [bench, isSelected, pinched]);
}

/**
 * Delays the changes of a control, so that several quick changes are reported as one. A waiting change is reported when
 * the control unmounts, or earlier when the control calls `flush`, for example on blur.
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

/** Returns the pending edits of the surrounding workbench, or a separate set for controls outside of a workbench. */
export function useEdits(): PendingEdits {
  const bench = useContext(BenchContext);
  const [own] = useState(() => new PendingEdits());
  return bench?.edits ?? own;
}
