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

/** Stored at every start; whoever has it has seen the introduction. */
const splashKey = 'launch-splash-20230213';

declare module '@/services/navigation/routes' {
  interface Routes {
    splash: NoParams;
  }
}

/** The first screen: shows newcomers around once, then gives way to the home screen of their edition. */
export default function Splash({ navigation }: { navigation: NavigationHandle }) {
  const [isNewcomer, setNewcomer] = useState(false);

  function openHome() {
    globalThis.SplashShowing = false;
    keyValue.setItem(splashKey, String(Date.now())).catch(() => undefined);
    navigation.replace(globalThis.isAppPro ? 'homePagePro' : 'homePage');
  }

  useEffect(() => {
    if (Constants.adEnabled && !Constants.isPro) showLaunchAd();
    // The home screen shows what is meant for the person who is signed in.
    const signedIn = User.checkLogin().catch(() => undefined);
    Promise.all([hasSeenIntroduction(), chooseEdition(), signedIn]).then(([hasSeen]) => {
      if (hasSeen) openHome();
      else setNewcomer(true);
    });
    // Once, when the app opens.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  return <View style={styles.ground}>{isNewcomer && <Introduction onDone={openHome} />}</View>;
}

/** The pro edition is the build's choice or the user's; a choice that can't be read counts as none. */
async function chooseEdition() {
  if (Constants.isPro) {
    globalThis.isAppPro = true;
    return;
  }
  try {
    globalThis.isAppPro = (await Settings.getItem('is-app-pro')) === true;
  } catch {
    // Stays unset.
  }
}

async function hasSeenIntroduction() {
  try {
    return (await keyValue.getItem(splashKey)) !== null;
  } catch {
    return true;
  }
}

/** The kit draws its advertisement over the app, which goes on below it. */
function showLaunchAd() {
  const { appid, splash } = AdUnits[Screen.isIOS ? 'ios' : 'android'];
  ad.init({ appid });
  setTimeout(() => ad.startSplash({ appid, codeid: splash }), 50);
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: Theme.background },
});
