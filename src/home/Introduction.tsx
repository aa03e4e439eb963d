/*
 * Shows full-size pages in a horizontal scroll view, which holds the actual position. Taps and
 * swipes both move that view, and its scroll events then set `current`, which the dots display.
 * The measured layout gives the page width, from which scroll offsets are calculated and converted
 * back. Pictures of later pages wait for `showsAll`. `onDone` lets `Splash` store that the
 * introduction was seen and open the home screen.
 */
import { useRef, useState } from 'react';
import { Image, type ImageSourcePropType, Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import wordmark from '~assets/images/nft_quillet.png';
import title1 from '~assets/images/splash_1_1.png';
import body1 from '~assets/images/splash_1_2.png';
import title2 from '~assets/images/splash_2_1.png';
import body2 from '~assets/images/splash_2_2.png';
import title3 from '~assets/images/splash_3_1.png';
import body3 from '~assets/images/splash_3_2.png';

/**
 * The order is the page order. `ground` also serves as the React key of pages and dots, so no two
 * pages may share a colour. If the first page gets other pictures, `awaited` must change with it.
 */
const pages = [
  { ground: '#695555', title: title1, body: body1 },
  { ground: '#556369', title: title2, body: body2 },
  { ground: '#5A6955', title: title3, body: body3 },
];
const last = pages.length - 1;

/**
 * The introduction for new users: three pages to swipe through. A tap also turns the page. Only the last page has a
 * button that closes the introduction.
 */
export function Introduction({ onDone }: { onDone: () => void }) {
  const pager = useRef<ScrollView>(null);
  // Follows the scroll position and affects only the dots. Setting it doesn't turn the page.
  const [current, setCurrent] = useState(0);
  // Starts with the screen's dimensions so that the first render has a usable page size.
  // `onLayout` then replaces them with the measured size.
  const [{ width, height }, setSize] = useState(Screen.dimensions);
  // All pictures together take seconds on a slow connection, so those of the first page come first. The others follow
  // when these have loaded or failed, or when the user starts to turn the page.
  const [showsAll, setShowsAll] = useState(false);
  // A ref, because removing a picture needs no render by itself. `wordmark` is on every page but
  // counts once.
  const awaited = useRef(new Set<ImageSourcePropType>([wordmark, title1, body1]));
  // The set shrinks from three to zero as the first page's pictures finish, and the last one
  // releases the other pages. Later calls, for pictures that aren't in the set, change nothing.
  const noteEnd = (picture: ImageSourcePropType) => {
    awaited.current.delete(picture);
    if (awaited.current.size === 0) setShowsAll(true);
  };
  // At a width of 390, page 2 starts at offset 780, which `onScroll` converts back to page 2.
  const turnTo = (page: number) => pager.current?.scrollTo({ x: page * width, animated: true });

  return (
    <View style={styles.screen} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        bounces={false}
        scrollsToTop={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent: { contentOffset } }) => {
          // Rounding moves the dot halfway through a swipe: at a width of 390, offset 194 is still
          // page 0 and 195 is page 1.
          setCurrent(Math.round(contentOffset.x / width));
          // An offset of 0 is the resting position of the first page, so it doesn't count as a
          // start. The animated scroll after a tap does.
          if (contentOffset.x > 0) setShowsAll(true);
        }}
      >
        {pages.map(({ ground, title, body }, page) => (
          <Pressable
            key={ground}
            style={{ width, height, backgroundColor: ground }}
            // Screen readers can't find a button inside another button. On the last page, only the inner button "跳过" is
            // accessible.
            {...(page < last ? { role: 'button', 'aria-label': '下一页' } : { accessible: false, tabIndex: -1 })}
            onPress={() => turnTo(Math.min(page + 1, last))}
          >
            {(page === 0 || showsAll) && (
              <>
                <Image
                  source={wordmark}
                  style={styles.wordmark}
                  resizeMode="contain"
                  onLoadEnd={() => noteEnd(wordmark)}
                />
                <Image
                  source={title}
                  style={[styles.title, { width }]}
                  resizeMode="contain"
                  onLoadEnd={() => noteEnd(title)}
                />
                <Image
                  source={body}
                  style={[styles.body, { width, height: height - Screen.navBarHeight - 260 }]}
                  resizeMode="contain"
                  onLoadEnd={() => noteEnd(body)}
                />
              </>
            )}
            {page === last && (
              <View style={styles.skip}>
                <Touchable onPress={onDone} style={styles.skipButton}>
                  <Text style={styles.skipText}>跳过</Text>
                </Touchable>
              </View>
            )}
          </Pressable>
        ))}
      </ScrollView>
      <View style={styles.dots}>
        {pages.map(({ ground }, page) => (
          <View key={ground} style={[styles.dot, page === current && styles.currentDot]} />
        ))}
      </View>
    </View>
  );
}

/**
 * The dots are positioned over the scroll view, not inside it, so they stay in place while the
 * pages move. Page widths are set inline because they depend on the measured layout.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  wordmark: { width: 121, height: 13, marginTop: 28 + Screen.statusBarHeight, marginLeft: 28 },
  title: { height: 62, marginVertical: 40 },
  body: { marginLeft: -5 },
  skip: { position: 'absolute', top: 20 + Screen.statusBarHeight, right: 28 },
  skipButton: {
    width: 55,
    height: 26,
    borderRadius: 100,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#6d7867',
  },
  skipText: { fontSize: 13, color: '#fff' },
  dots: { position: 'absolute', bottom: 50, left: 0, right: 0, flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 8, height: 8, marginHorizontal: 4, borderRadius: 4, backgroundColor: '#ffffff50' },
  currentDot: { backgroundColor: '#fff' },
});
