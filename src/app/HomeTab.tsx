import { useEffect, useRef } from 'react';

import { LazyScreen } from '@/kit/LazyScreen';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';
import { PushNotificationHandler } from './PushNotificationHandler';
import { VideoEditorBridge } from './VideoEditorBridge';

const feed = () => import('@/feed/DiscoverIndex');

/** The home tab: the feed, and beside it, unseen, what works for as long as the home screen stands. */
export default function HomeTab(props: { navigation: NavigationHandle }) {
  const { navigation } = props;
  const consent = useRef<PrivacyConsentHandle>(null);
  useEffect(() => navigation.addListener('focus', () => consent.current?.onFocus()), [navigation]);

  return (
    <>
      <LazyScreen load={feed} screenProps={props} />
      <PrivacyConsent ref={consent} />
      <PushNotificationHandler />
      <VideoEditorBridge />
    </>
  );
}
