import { useEffect, useRef } from 'react';

import DiscoverIndex from '@/feed/DiscoverIndex';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';
import { PushNotificationHandler } from './PushNotificationHandler';
import { VideoEditorBridge } from './VideoEditorBridge';

/** The home tab: the feed, and invisible components that stay mounted as long as the home screen exists. */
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
