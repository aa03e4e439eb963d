import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';

import { outOfReach } from '@/kit/outOfReach';
import { Screen } from '@/theme/Screen';

import { RestWatch } from './RestWatch';
import type { TrackProps } from './Track.types';

export function Track({ ref, pages, width, peek, startPage, canSwipe, onMove, onRest }: TrackProps) {
  const strip = useRef<ScrollView>(null);
  const place = useRef(startPage);
  const page = useRef(startPage);
  const laidWidth = useRef(width);
  const [start] = useState({ x: startPage * width, y: 0 });
  const rest = useEffectEvent(() => {
    page.current = Math.round(place.current);
    onRest(page.current);
  });
  const [watch] = useState(() => new RestWatch());
  useEffect(() => watch.start(() => rest()), [watch]);

  useImperativeHandle(
    ref,
    () => ({
      turnTo(page, animated) {
        strip.current?.scrollTo({ x: page * width, animated });
        watch.letGo();
      },
      holdAt(place) {
        watch.hold();
        strip.current?.scrollTo({ x: place * width, animated: false });
      },
    }),
    [width, watch],
  );

  /** When the screen turns, the strip would stay where it was while the pages move. */
  function keepPage() {
    if (laidWidth.current === width) return;
    laidWidth.current = width;
    strip.current?.scrollTo({ x: page.current * width, animated: false });
  }

  return (
    <ScrollView
      ref={strip}
      horizontal
      {...(peek > 0
        ? { snapToInterval: width, decelerationRate: 'fast', disableIntervalMomentum: true }
        : { pagingEnabled: true })}
      // Android cuts an interval to whole pixels, which adds up over many pages.
      snapToOffsets={Screen.isAndroid && peek > 0 ? pages.map((_, page) => page * width) : undefined}
      contentContainerStyle={{ paddingHorizontal: peek }}
      // On Android the strip inside a page gets the swipes that begin on it.
      nestedScrollEnabled
      scrollEnabled={canSwipe}
      contentOffset={start}
      // iPhones bring a list to its top by a tap on the clock, when no other on the screen wants it.
      scrollsToTop={false}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      onContentSizeChange={keepPage}
      onScrollBeginDrag={watch.hold}
      onScrollEndDrag={watch.letGo}
      onScroll={({ nativeEvent }) => {
        place.current = nativeEvent.contentOffset.x / width;
        onMove(place.current);
        watch.move();
      }}
    >
      {pages.map(({ key, content, isOut }) => (
        <View key={key} style={{ width }} {...outOfReach(isOut)}>
          {content}
        </View>
      ))}
    </ScrollView>
  );
}
