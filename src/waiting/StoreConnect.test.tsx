/*
 * Mounts components wrapped by `StoreConnect` and counts their renders while actions go through
 * the shared `AppStore`. `Card` draws nothing and records the props of each render in `draws`, so
 * the tests can check both how often it rendered and what it received. Nothing here resets the
 * store between tests; only `draws` is emptied.
 */
import { act, render } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { StoreConnect, type StoreProps } from './StoreConnect';

type CardProps = StoreProps<'works' | 'text', 'worksActions'> & { name: string };

const draws: CardProps[] = [];
const Card = (props: CardProps) => {
  draws.push(props);
  return null;
};
const dispatch = (action: { type: string }) => act(() => void AppStore.dispatch(action));

beforeEach(() => draws.splice(0));

test('renders a connected view again only when one of its slices changes', () => {
  const Connected = StoreConnect(Card, ['works', 'text'], 'worksActions');
  const view = render(<Connected name="甲" />);
  expect(draws).toHaveLength(1);
  expect(draws[0]).toMatchObject({ name: '甲', store: AppStore });
  expect(Object.keys(draws[0].slices)).toEqual(['works', 'text']);

  dispatch(StoreActions.userActions.updateFollowUser({ followUserId: 5 }));
  view.rerender(<Connected name="甲" />);
  expect(draws).toHaveLength(1);

  // The first render plus these two updates make 3. The second sends the same id again and still
  // counts, because a replaced slice matters, not a different value.
  act(() => void draws[0].actions.worksActions.updateWorks({ worksId: 12 }));
  dispatch(StoreActions.worksActions.updateWorks({ worksId: 12 }));
  expect(draws).toHaveLength(3);
  expect(draws[2].slices.works.worksId).toBe(12);

  // New own props get past `memo`, but the store hasn't changed, so the slices must be the
  // identical object.
  view.rerender(<Connected name="乙" />);
  expect(draws[3].name).toBe('乙');
  expect(draws[3].slices).toBe(draws[2].slices);
});

test('passes empty records to a view that names no slices or actions', () => {
  const Connected = StoreConnect(Card);
  render(<Connected name="甲" />);
  dispatch(StoreActions.worksActions.updateWorks({ worksId: 13 }));
  expect(draws).toHaveLength(1);
  expect(draws[0]).toMatchObject({ slices: {}, actions: {} });
});
