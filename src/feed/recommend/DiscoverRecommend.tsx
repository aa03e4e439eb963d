import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useChosenScale } from '@/kit/Text';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { WorksFeed } from '../list/WorksFeed';
import { offerReview } from '../storeReview';
import { feedCategories, useCategories } from './categories';
import { WorksCategoryBar } from './WorksCategoryBar';

/** A feed for each category, and above them the category bar, which is hidden while the user scrolls down. */
export function DiscoverRecommend({ isFocused }: { isFocused: boolean }) {
  const { preset, own } = useCategories();
  const categories = [...preset, ...own];
  const order = categories.map(({ id }) => id).join();
  const [shown, setShown] = useState({ order, page: 0 });
  const setPage = (page: number) => setShown({ order, page });
  // When the user changes the choice of categories, the first category is shown.
  if (shown.order !== order) setPage(0);
  const { page } = shown;

  const textScale = useChosenScale();
  const pager = useRef<PagerHandle>(null);
  const [bar] = useState(() => new HidingBar());
  useEffect(() => {
    pager.current?.turnTo(0, false);
    bar.turn('up');
  }, [order, bar]);
  useEffect(() => void feedCategories.open(), []);
  const hasTime = useLater(PATIENCE);
  useEffect(() => {
    if (isFocused) offerReview().catch(() => undefined);
  }, [isFocused]);

  return (
    <View style={styles.page}>
      <Pager
        ref={pager}
        style={styles.pager}
        neighbours={hasTime || page > 0 ? 1 : 0}
        onPageChange={(turned) => {
          setPage(turned);
          bar.turn('up');
        }}
      >
        {categories.map((category, index) => (
          <WorksFeed
            // The text scale is part of the key, because the heights of the cards were measured with the previous
            // scale.
            key={`${category.id} ${textScale}`}
            name={category.name}
            isFocused={isFocused && index === page}
            onTurn={bar.turn}
            onReload={reloadCategories}
          />
        ))}
      </Pager>
      <Animated.View style={[styles.bar, { transform: [{ translateY: bar.offset }] }]}>
        <WorksCategoryBar
          key={order}
          categories={categories}
          page={page}
          onChoose={(chosen) => {
            setPage(chosen);
            pager.current?.turnTo(chosen, false);
          }}
        />
      </Animated.View>
    </View>
  );
}

const reloadCategories = () => void feedCategories.reload();

/**
 * The delay before the feeds beside the visible one are loaded, in milliseconds. Until then only the visible feed uses
 * the network.
 */
const PATIENCE = 3000;

function useLater(time: number): boolean {
  const [isLater, setLater] = useState(false);
  useEffect(() => {
    const clock = setTimeout(() => setLater(true), time);
    return () => clearTimeout(clock);
  }, [time]);
  return isLater;
}

class HidingBar {
  private place = new Animated.Value(0);
  private isHidden = false;
  offset = this.place.interpolate({ inputRange: [0, 1], outputRange: [0, -80] });

  turn = (direction: 'up' | 'down') => {
    const isHidden = direction === 'down';
    if (isHidden === this.isHidden) return;
    this.isHidden = isHidden;
    Animated.timing(this.place, { toValue: isHidden ? 1 : 0, duration: 300, useNativeDriver: true }).start();
  };
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Theme.background },
  pager: { flex: 1 },
  bar: { position: 'absolute', top: 0, left: 0, width: Screen.width },
});
