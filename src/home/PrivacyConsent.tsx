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

/** Its value is the time of acceptance in milliseconds. */
const consentKey = 'privacy-popup2';

export interface PrivacyConsentHandle {
  /** To be called whenever the home tab gains focus. */
  onFocus(): void;
}

/**
 * Asks for consent to the privacy terms on the home tab, until it is given. The device information and
 * the kits of other companies wait for it. Draws nothing itself.
 */
export function PrivacyConsent({ ref }: { ref?: Ref<PrivacyConsentHandle> }) {
  const isOutstanding = useRef(false);

  function ask() {
    isOutstanding.current = true;
    Siblings.show(<ConsentDialogue onRead={read} onDeny={() => Tools.exitApp()} onAccept={accept} />);
  }

  /** The dialogue comes back when the user does. */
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
    // Once, when the home tab opens.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  useImperativeHandle(ref, () => ({
    onFocus() {
      if (isOutstanding.current) ask();
    },
  }));

  return null;
}

/** A consent that can't be read has to be asked for again. */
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
