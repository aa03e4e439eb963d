import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';

import { outOfReach } from '@/kit/outOfReach';
import { screenPaging } from '@/platform/screenPaging';
import { Screen } from '@/theme/Screen';

interface Props {
  /** The ids of the pages, which also serve as their keys. */
  ids: number[];
  canSwipe: boolean;
  onPageChange: (page: number) => void;
  draw: (id: number, page: number) => ReactNode;
}

/**
 * Full-screen pages that the user scrolls vertically. Only the visible page and its neighbours are mounted. While
 * another screen covers this one, the neighbours are unmounted, too, because phones can only prepare a few videos at
 * the same time.
 */
export function VerticalPages({ ids, canSwipe, onPageChange, draw }: Props) {
  /** The height of a page. In browsers, it changes when the phone is rotated. */
  const [height, setHeight] = useState(() => Screen.getHeight());
  const [page, setPage] = useState(0);
  const reach = useIsFocused() ? 1 : 0;
  const latest = useRef(0);
  const scroll = useRef<ScrollView>(null);
  screenPaging.useMouse(scroll, canSwipe);
  useLayoutEffect(() => scroll.current?.scrollTo({ y: latest.current * height, animated: false }), [height]);

  function follow(offset: number) {
    const now = Math.round(offset / height);
    if (now === latest.current) return;
    latest.current = now;
    setPage(now);
    onPageChange(now);
  }
  return (
    <ScrollView
      ref={scroll}
      {...screenPaging.frame}
      scrollEnabled={canSwipe}
      bounces={false}
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      // In browsers, a covered screen has neither a height nor a scroll position.
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height || height)}
      // When the window grows, browsers shorten the scroll position of the last page before the pages have grown, too.
      onScroll={({ nativeEvent }) =>
        Math.abs(nativeEvent.layoutMeasurement.height - height) < 1 && follow(nativeEvent.contentOffset.y)
      }
    >
      {ids.map((id, index) => (
        <View key={id} style={[{ height }, screenPaging.page]} {...outOfReach(index !== page)}>
          {Math.abs(index - page) <= reach && draw(id, index)}
        </View>
      ))}
    </ScrollView>
  );
}
