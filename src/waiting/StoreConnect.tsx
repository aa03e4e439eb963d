/**
 * Connects a screen to the central store. It needs no provider:
 *
 *     export const Card = StoreConnect(CardView, 'works', 'worksActions');
 *
 * `CardView` then receives the props `slices.works`, `actions.worksActions` and `store`. It only renders again when one
 * of the named slices is replaced or when its own props change.
 */
import { memo, useSyncExternalStore, type ComponentType } from 'react';
import { bindActionCreators } from 'redux';

import { StoreActions, type ActionGroups, type GroupName } from '@/store/actions';
import { AppStore, type SliceName, type StoreState } from '@/store/AppStore';

/** The props that a connected screen receives in addition to its own. */
export interface StoreProps<Slices extends SliceName = never, Groups extends GroupName = never> {
  slices: Pick<StoreState, Slices>;
  actions: Pick<ActionGroups, Groups>;
  store: typeof AppStore;
}

type Names<Name> = Name | readonly Name[];

export function StoreConnect<Props extends object, Slices extends SliceName = never, Groups extends GroupName = never>(
  Screen: ComponentType<Props>,
  sliceNames: Names<Slices> = [],
  groupNames: Names<Groups> = [],
) {
  const names = [sliceNames].flat() as Slices[];
  const actions = Object.fromEntries(([groupNames].flat() as Groups[]).map((name) => [name, bound(name)]));

  let slices = pick(AppStore.getState(), names);
  /** Returns the same object until one of the slices is replaced, as `useSyncExternalStore` requires. */
  const currentSlices = () => {
    const state = AppStore.getState();
    if (names.some((name) => state[name] !== slices[name])) slices = pick(state, names);
    return slices;
  };

  const Connected = (props: Omit<Props, keyof StoreProps>) => {
    const current = useSyncExternalStore(AppStore.subscribe, currentSlices);
    const View: ComponentType<any> = Screen;
    return <View {...props} slices={current} actions={actions} store={AppStore} />;
  };
  return memo(Connected);
}

const bound = (name: GroupName) => bindActionCreators({ ...StoreActions[name] }, AppStore.dispatch);

const pick = <Name extends SliceName>(state: StoreState, names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, state[name]])) as Pick<StoreState, Name>;
