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

  /** Scrolls back to the current page after the screen was rotated, because the pages have a new width then. */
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
      // Android rounds `snapToInterval` down to whole pixels, and the error adds up over many pages
      // (`ReactHorizontalScrollViewManager.kt`).
      snapToOffsets={Screen.isAndroid && peek > 0 ? pages.map((_, page) => page * width) : undefined}
      contentContainerStyle={{ paddingHorizontal: peek }}
      // Needed on Android, so that a pager inside a page handles the swipes that begin on it
      // (`ReactHorizontalScrollView.java`).
      nestedScrollEnabled
      scrollEnabled={canSwipe}
      contentOffset={start}
      // When the user taps the status bar, iOS scrolls a list to its top, but only if no other scroll view has
      // `scrollsToTop` enabled.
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
