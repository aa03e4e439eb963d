/*
 * Shows a feed ad as wide as a tile in a grid, or as wide as the screen in a card list, where it
 * also gets a bottom margin.
 */
import { View } from 'react-native';

import { ad, AdUnits } from '@/services/ads';
import { Screen } from '@/theme/Screen';
import { tileWidth } from '@/works/card/tileLayout';

export function FeedAdItem({ listType }: { listType: 'grid' | 'card' }) {
  const isTile = listType === 'grid';
  return (
    <View style={!isTile && { marginBottom: 10 }}>
      <ad.Feed codeid={AdUnits.android.feed} adWidth={isTile ? tileWidth() : Screen.width} />
    </View>
  );
}
