import { useEffect, useRef } from 'react';

import DiscoverIndex from '@/feed/DiscoverIndex';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';
import { PushNotificationHandler } from './PushNotificationHandler';
import { VideoEditorBridge } from './VideoEditorBridge';

/** The home tab: the feed, and beside it, unseen, what works for as long as the home screen stands. */
export default function HomeTab({ navigation }: { navigation: NavigationHandle }) {
  const consent = useRef<PrivacyConsentHandle>(null);
  useEffect(() => navigation.addListener('focus', () => consent.current?.onFocus()), [navigation]);

  return (
    <>
      <DiscoverIndex />
      <PrivacyConsent ref={consent} />
      <PushNotificationHandler />
      <VideoEditorBridge />
    </>
  );
}
