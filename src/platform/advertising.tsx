import { type ComponentType, useEffect } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { nativeLog } from './nativeLog';

/**
 * A stand-in for the advertising SDK, which isn't part of the app. Calls are recorded in `nativeLog`, and nothing is
 * sent over the network. The SDK's events ("SplashAd-onAdClose", "FeedAd-onAdLayout" and so on) can be fired there
 * manually.
 */
export interface AdSlot {
  appid: string;
  codeid: string;
}

export const adManager = {
  init: (options: { appid: string }) => nativeLog.record('AdManager', 'init', options),
  loadFeedAd: (options: object): unknown => nativeLog.record('AdManager', 'loadFeedAd', options),
};

export const splashAd = {
  addListener: nativeLog.addListener,
  loadSplashAd: (slot: AdSlot): unknown => nativeLog.record('SplashAd', 'loadSplashAd', slot),
};

export const fullScreenVideo = {
  addListener: nativeLog.addListener,
  startAd: (slot: AdSlot): unknown => nativeLog.record('FullScreenVideo', 'startAd', slot),
};

type AdListener = (payload: any) => void;

interface AdViewProps {
  codeid: string;
  style?: StyleProp<ViewStyle>;
  onAdError?: AdListener;
  onAdClick?: AdListener;
}

export interface FeedAdProps extends AdViewProps {
  adWidth: number;
  onAdLayout?: AdListener;
  onAdClose?: AdListener;
}

export interface DrawFeedAdProps extends AdViewProps {
  provider: string;
  onAdShow?: AdListener;
}

/**
 * Returns a component that renders an empty view in place of an ad, records its slot in `nativeLog` and passes on the
 * events fired for it.
 */
function emptyAdView<Props extends AdViewProps>(name: string, events: (keyof Props & string)[]): ComponentType<Props> {
  return function AdView(props: Props) {
    const { codeid, style } = props;
    useEffect(() => nativeLog.record(name, 'show', codeid), [codeid]);
    useEffect(() => {
      const removals = events.map((event) =>
        nativeLog.addListener(`${name}-${event}`, (payload) => (props[event] as AdListener | undefined)?.(payload)),
      );
      return () => removals.forEach((remove) => remove());
    });
    return <View style={style} />;
  };
}

export const FeedAd = emptyAdView<FeedAdProps>('FeedAd', ['onAdLayout', 'onAdError', 'onAdClose', 'onAdClick']);
export const DrawFeedAd = emptyAdView<DrawFeedAdProps>('DrawFeedAd', ['onAdShow', 'onAdError', 'onAdClick']);
