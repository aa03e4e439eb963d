import { useCallback, useEffect, useMemo, useState } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import { useUser } from '@/models/useRecords';
import { Config, type WaterMarkSettings } from '@/services/Config';

/**
 * Returns the settings of the user's signature; undefined until they have been loaded. The signature of a guest stays
 * on the open picture after the sign-in. If it has no name, it then gets the user name of the account.
 */
export function useSignature(): WaterMarkSettings | undefined {
  const [{ settings, isGuests }, setLoaded] = useState<{ settings?: WaterMarkSettings; isGuests?: boolean }>({});
  const read = useCallback(() => {
    const isGuests = !User.isLogin;
    void Config.getWaterMark().then((settings) => setLoaded({ settings, isGuests }));
  }, []);
  useEffect(read, [read]);
  useAppEvent('watermark-update', read);

  const username = useUser()?.username;
  return useMemo(
    () => (settings && isGuests && username && !settings.username ? { ...settings, username } : settings),
    [settings, isGuests, username],
  );
}
