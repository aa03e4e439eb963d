import { useRef } from 'react';

import ProHome from '@/content/templates/ProHome';
import { useFocus } from '@/kit/screenHooks';

import { PrivacyConsent, type PrivacyConsentHandle } from './PrivacyConsent';
import { VideoEditorBridge } from './VideoEditorBridge';

/** The home tab of the pro edition, and invisible components that stay mounted as long as the home screen exists. */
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
