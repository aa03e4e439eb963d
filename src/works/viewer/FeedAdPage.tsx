import { View } from 'react-native';

import { ad, AdUnits } from '@/services/ads';
import { Screen } from '@/theme/Screen';

/** A page of the video feed that holds an advertisement. */
export const FeedAdPage = () => (
  <View style={{ width: Screen.width, height: Screen.getHeight() }}>
    <ad.DrawFeed codeid={AdUnits[Screen.isAndroid ? 'android' : 'ios'].drawFeed} />
  </View>
);
