/**
 * Advertisements, which the device's advertising SDK downloads and renders. The SDK is only started if
 * `Constants.adEnabled` is true.
 */
import { useState } from 'react';

import {
  adManager,
  type AdSlot,
  DrawFeedAd,
  type DrawFeedAdProps,
  FeedAd,
  type FeedAdProps,
  fullScreenVideo,
  splashAd,
} from '@/platform/advertising';
import type { NativeEvents, Unsubscribe } from '@/platform/contracts';
import { deployment } from '@/platform/deployment';

/** Ids at the advertising network: the app's own id and those of its ad slots. */
const noIds = {
  appid: '',
  splash: '',
  feed: '',
  drawFeed: '',
  fullVideo: '',
  banner: '',
  pop1: '',
  pop2: '',
  pop3: '',
};

type AdIds = typeof noIds;

const given: { android?: Partial<AdIds>; ios?: Partial<AdIds & { feedVertical: string }> } = JSON.parse(
  deployment.get('adUnits') || '{}',
);

export const AdUnits = {
  android: { ...noIds, ...given.android },
  ios: { ...noIds, feedVertical: '', ...given.ios },
};

/** Allows one listener for each type of event in the whole app. A new listener replaces the previous one. */
function subscriptions(kind: string, events: NativeEvents) {
  const current = new Map<string, Unsubscribe>();
  return (type: string, callback: (payload: any) => void) => {
    current.get(type)?.();
    const remove = events.addListener(`${kind}-${type}`, callback);
    current.set(type, remove);
    return remove;
  };
}

const subscribeToSplash = subscriptions('SplashAd', splashAd);
const subscribeToFullVideo = subscriptions('FullScreenVideo', fullScreenVideo);

type Shown<Props> = Omit<Props, 'style'> & { visible?: boolean };

/** An advertisement in the feed. Its height is 0 until the SDK reports the height of the advertisement. */
function Feed({
  visible = true,
  adWidth = 150,
  onAdLayout,
  ...rest
}: Shown<Partial<FeedAdProps>> & { codeid: string }) {
  const [height, setHeight] = useState(0);
  if (!visible) return null;
  return (
    <FeedAd
      {...rest}
      adWidth={adWidth}
      style={{ width: adWidth, height }}
      onAdLayout={(layout) => {
        if (!layout.height) return;
        setHeight(layout.height);
        onAdLayout?.(layout);
      }}
    />
  );
}

/** A video advertisement that fills its container. */
function DrawFeed({ visible = true, ...rest }: Shown<Omit<DrawFeedAdProps, 'provider'>>) {
  if (!visible) return null;
  return <DrawFeedAd {...rest} provider="头条" style={{ flex: 1, width: '100%' }} />;
}

export const ad = {
  init: adManager.init,
  loadFeedAd: adManager.loadFeedAd,
  startSplash: (slot: AdSlot) => ({ result: splashAd.loadSplashAd(slot), subscribe: subscribeToSplash }),
  startFullVideo: (slot: AdSlot) => ({ result: fullScreenVideo.startAd(slot), subscribe: subscribeToFullVideo }),
  Feed,
  DrawFeed,
};
