import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { keyValue } from '@/platform/keyValue';
import { ad, AdUnits } from '@/services/ads';
import { Constants } from '@/services/Constants';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';
import type { NoParams } from '@/services/navigation/routes';
import { Settings } from '@/services/Settings';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Introduction } from './Introduction';

/** Stored each time the home screen opens after a start. If this key exists, the user has seen the introduction. */
const splashKey = 'launch-splash-20230213';

declare module '@/services/navigation/routes' {
  interface Routes {
    splash: NoParams;
  }
}

/**
 * The first screen. Shows the introduction to new users, then opens the home screen of the standard or the pro edition.
 */
export default function Splash({ navigation }: { navigation: NavigationHandle }) {
  const [isNewcomer, setNewcomer] = useState(false);

  function openHome() {
    globalThis.SplashShowing = false;
    keyValue.setItem(splashKey, String(Date.now())).catch(() => undefined);
    navigation.replace(globalThis.isAppPro ? 'homePagePro' : 'homePage');
  }

  useEffect(() => {
    if (Constants.adEnabled && !Constants.isPro) showLaunchAd();
    // The home screen opens only after the stored sign-in has been read, because its content depends on the user.
    const signedIn = User.checkLogin().catch(() => undefined);
    Promise.all([hasSeenIntroduction(), chooseEdition(), signedIn]).then(([hasSeen]) => {
      if (hasSeen) openHome();
      else setNewcomer(true);
    });
    // Runs only once, when the app opens.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  return <View style={styles.ground}>{isNewcomer && <Introduction onDone={openHome} />}</View>;
}

/** Determines whether the app is the pro edition, which is set by the build or chosen by the user. */
async function chooseEdition() {
  if (Constants.isPro) {
    globalThis.isAppPro = true;
    return;
  }
  try {
    globalThis.isAppPro = (await Settings.getItem('is-app-pro')) === true;
  } catch {
    // `isAppPro` stays undefined, so the standard edition opens.
  }
}

async function hasSeenIntroduction() {
  try {
    return (await keyValue.getItem(splashKey)) !== null;
  } catch {
    return true;
  }
}

/** The advertisement SDK shows its launch advertisement above the app, which continues to load underneath. */
function showLaunchAd() {
  const { appid, splash } = AdUnits[Screen.isIOS ? 'ios' : 'android'];
  ad.init({ appid });
  setTimeout(() => ad.startSplash({ appid, codeid: splash }), 50);
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: Theme.background },
});
