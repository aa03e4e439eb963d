/*
 * Imitates a phone's layout and scrolling around an endless feed, to see how many pages it
 * requests. Each step computes the places of the rendered views, reports them through `onLayout`,
 * `onContentSizeChange` and `onScroll`, and then lets time pass, so that the list can render more
 * rows before the next measurement.
 */
import { act, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { RefreshableView } from '@/widgets/RefreshableView';

import { type Drawn, isView, within } from '../../../test/phones/drawn';
import { type Placed, placesIn, placeViews, preparePlaces } from '../../../test/phones/places';
import type { FeedSource } from './FeedList';
import { useFeed } from './useFeed';

jest.useFakeTimers();
globalThis.User = { isLogin: false } as typeof User;

const askPage = jest.fn<ReturnType<FeedSource['askPage']>, [number]>(async (page) => ({
  works: Array.from({ length: 20 }, (_, index) => {
    const id = 20 * page + index;
    // Picture heights cycle through 300, 360, 420 and 480, so the works differ in shape.
    return { id, images: [{ width: 300, height: 300 + 60 * (id % 4) }] } as WorksRecord;
  }),
}));

function Feed() {
  const { props } = useFeed({ name: 'endless', askPage });
  return (
    <View style={{ height: 844 }}>
      <RefreshableView {...props} enableGrid numColumns={2} renderItem={() => <View style={{ height: 250 }} />} />
    </View>
  );
}

/**
 * The place last reported for each native view, so that an unchanged one isn't reported again in
 * the next step.
 */
const told = new Map<object, string>();

/** Calls a view's `onLayout` if its position has changed, as phones do. */
function tellPlace({ view: { stateNode, memoizedProps }, x, y, width, height }: Placed) {
  const place = [x, y, width, height].join();
  if (told.get(stateNode) === place) return;
  told.set(stateNode, place);
  memoizedProps.onLayout?.({ nativeEvent: { layout: { x, y, width, height } } });
}

it('loads only as many pages as the user scrolls to, although phones only measure the rows rendered so far', async () => {
  await preparePlaces();
  render(<Feed />);
  await act(async () => {});
  const step = 200;
  for (let time = 0, y = 0; time < 10_000; time += step) {
    // The tree is read again in each step, because rows may have been added since the last one.
    const all = within((screen.UNSAFE_root as any)._currentFiber() as Drawn);
    const places = placesIn(placeViews(all[0]));
    const strip = all.find(({ type }) => type === 'RCTScrollView')!;
    const { width, height } = places.get(strip.stateNode)!;
    const content = places.get(within(strip.child).find(isView)!.stateNode)!.height;
    // Stops at the end of the content measured so far: if that is 1000 high, `y` can't exceed 1000
    // - 844 = 156.
    y = Math.min(y + 80, content - height);
    await act(async () => {
      places.forEach(tellPlace);
      strip.memoizedProps.onContentSizeChange(width, content);
      const place = { contentOffset: { x: 0, y }, contentSize: { width, height: content } };
      strip.memoizedProps.onScroll({
        timeStamp: time,
        nativeEvent: { ...place, layoutMeasurement: { width, height } },
      });
      await jest.advanceTimersByTimeAsync(step);
    });
  }
  // Fifty steps of 80 scroll at most 4000 points, however many pages the service could still send.
  expect(askPage.mock.lastCall![0]).toBe(3);
});
