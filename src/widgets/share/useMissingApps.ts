import { useEffect, useState } from 'react';

import { otherApps } from '@/platform/otherApps';

/**
 * Returns which of the apps WeChat and QQ aren't installed. Both count as installed until the phone has checked them.
 */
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
