import { useEffect, useState } from 'react';

import { otherApps } from '@/platform/otherApps';

/** Until the phone has answered, the apps count as installed. */
export function useMissingApps() {
  const [missing, setMissing] = useState<string[]>([]);
  useEffect(() => {
    for (const app of ['wechat', 'qq'] as const) {
      const check = otherApps.isInstalled(app).catch(() => false);
      void check.then((isInstalled) => !isInstalled && setMissing((known) => [...known, app]));
    }
  }, []);
  return missing;
}
