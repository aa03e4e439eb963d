import { useRef } from 'react';

import ProHome from '@/content/templates/ProHome';
import { useFocus } from '@/kit/screenHooks';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';
import { VideoEditorBridge } from './VideoEditorBridge';

/** The home tab of the professional edition, and beside it, unseen, what works for as long as the home screen stands. */
export default function ProHomeTab() {
  const consent = useRef<PrivacyConsentHandle>(null);
  useFocus(() => consent.current?.onFocus());
  return (
    <>
      <ProHome />
      <PrivacyConsent ref={consent} />
      <VideoEditorBridge />
    </>
  );
}
