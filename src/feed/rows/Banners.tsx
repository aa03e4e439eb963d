/*
 * Filters the banners down to those that can be opened here and shows them in a pager that an
 * interval turns. The page that the pager reports goes into state, which moves the dots and
 * restarts the interval. A tap reports the banner to the statistics and opens its target.
 */
import { createContext, useContext, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { appState } from '@/platform/appState';
import { RetriedImage } from '@/platform/RetriedImage';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';
import { useMissingApps } from '@/widgets/share/useMissingApps';

import type { BannerEntry } from '../list/feedRows';
import { openTarget, wayOfTarget } from '../targets';

/** Milliseconds until the next slide. */
const readingTime = 5000;

/** Whether the feed that contains the banners is visible. A context, so that the other rows don't re-render with it. */
export const FeedVisible = createContext(true);

/**
 * A carousel that turns its pages automatically, from the last slide back to the first. It pauses while the feed is
 * covered.
 */
export function Banners({ banners }: { banners: BannerEntry[] }) {
  const hasWeChat = !useMissingApps().includes('wechat');
  // No route exists for the type "wechat-mini", so wayOfTarget can't decide about it; the
  // installed app does.
  const isShown = (banner: BannerEntry) =>
    banner.type === 'wechat-mini' ? hasWeChat : wayOfTarget(banner) !== undefined;
  // The index is taken before filtering, so it stays the position in the given list. If the first
  // of three banners is left out, the first slide still reports "Banner1".
  const slides = banners.map((banner, index) => ({ banner, index })).filter(({ banner }) => isShown(banner));
  const count = slides.length;
  const pager = useRef<PagerHandle>(null);
  const [page, setPage] = useState(0);
  const isVisible = useContext(FeedVisible);
  useEffect(() => {
    if (count < 2 || !isVisible) return;
    // The callback holds the page of its render, so the effect must depend on page. This also
    // gives a slide that the user has swiped to its full reading time. With 3 slides, page 2 leads
    // to (2 + 1) % 3 = 0.
    const turning = setInterval(() => {
      // Checked at each tick, because opening a sheet or leaving the app doesn't run the effect
      // again.
      if (!Siblings.hasSiblings() && appState.current() === 'active') pager.current?.turnTo((page + 1) % count);
    }, readingTime);
    return () => clearInterval(turning);
  }, [page, count, isVisible]);
  if (count === 0) return null;

  // The 10 points are the picture's horizontal margins, 5 on each side. A width of 380 gives a
  // height of 120.
  const width = Screen.width - 10;
  const height = (width * 6) / 19;
  return (
    <View style={{ height: height + 5 }}>
      <Pager ref={pager} style={{ height }} onPageChange={setPage}>
        {slides.map(({ banner, index }) => (
          <Touchable
            key={index}
            aria-label={banner.subject}
            onPress={() => {
              Tools.UMeng.Event(`Banner${index}`);
              openTarget(banner);
            }}
          >
            <RetriedImage source={{ uri: banner.image }} style={[styles.picture, { width, height }]} />
          </Touchable>
        ))}
      </Pager>
      {count > 1 && <PagerDots count={count} page={page} style={styles.dots} />}
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { marginHorizontal: 5, borderRadius: 4 },
  dots: { bottom: 11 },
});
