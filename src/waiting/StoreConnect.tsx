/**
 * Connects a screen to the central store, with or without a provider around it:
 *
 *     export const Card = StoreConnect(CardView, 'works', 'worksActions');
 *
 * gives `CardView` the props `slices.works`, `actions.worksActions` and `store`. It is drawn again when
 * a slice that it names was replaced or its own props changed, and for nothing else in the store.
 */
import { memo, useSyncExternalStore, type ComponentType } from 'react';
import { bindActionCreators } from 'redux';

import { StoreActions, type ActionGroups, type GroupName } from '@/store/actions';
import { AppStore, type SliceName, type StoreState } from '@/store/AppStore';

/** What a connected screen receives besides its own props. */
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
  /** The same record for as long as none of its slices was replaced. */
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
