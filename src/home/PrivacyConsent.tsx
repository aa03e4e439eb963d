import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';

import { device } from '@/platform/device';
import { Config } from '@/services/Config';
import { Navigator } from '@/services/navigation/Navigator';
import { legalPages } from '@/services/ownPages';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';

import { ConsentDialogue } from './ConsentDialogue';
import { readDeviceInfo } from './deviceInfo';

/** Stores when the user accepted the privacy policy, in milliseconds. */
const consentKey = 'privacy-popup2';

export interface PrivacyConsentHandle {
  /**
   * Shows the consent dialogue again if the user hasn't accepted yet. Must be called whenever the home tab gains focus.
   */
  onFocus(): void;
}

/**
 * Asks for consent to the privacy policy whenever the home tab is shown, until the user accepts. Only then does the app
 * read device information and start third-party SDKs. Renders nothing itself.
 */
export function PrivacyConsent({ ref }: { ref?: Ref<PrivacyConsentHandle> }) {
  const isOutstanding = useRef(false);

  function ask() {
    isOutstanding.current = true;
    Siblings.show(<ConsentDialogue onRead={read} onDeny={() => Tools.exitApp()} onAccept={accept} />);
  }

  /**
   * Opens the terms of service or the privacy policy. The consent dialogue reappears when the user returns to the home
   * tab.
   */
  function read(page: keyof typeof legalPages) {
    new Navigator().push('webview', { url: legalPages[page] });
    Siblings.destroy();
  }

  function accept() {
    Config.setItem(consentKey, String(Date.now())).catch(() => undefined);
    Siblings.destroy();
    isOutstanding.current = false;
    goOn();
    setTimeout(() => Permissions.requestNotification().catch(() => undefined), 2000);
  }

  useEffect(() => {
    if (!device.needsConsent) readDeviceInfo();
    else hasConsented().then((consented) => (consented ? goOn() : ask()));
    // Runs only once, when the home tab opens.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  useImperativeHandle(ref, () => ({
    onFocus() {
      if (isOutstanding.current) ask();
    },
  }));

  return null;
}

/**
 * Returns whether the user has accepted the privacy policy. If the stored consent can't be read, the user is asked
 * again.
 */
async function hasConsented() {
  try {
    return Boolean(await Config.getItem(consentKey));
  } catch {
    return false;
  }
}

function goOn() {
  Tools.onPrivacyAccept();
  readDeviceInfo();
}
