/*
 * Shows the app's logo, a few rows of links, and a footer with the year and the app's details. The
 * store address and the decision whether to look for a new version are worked out once, when the
 * module loads. The component then combines them with the user's account to choose which rows
 * appear. The result of the version check feeds a single row: its hint comes from that result, and
 * a tap either tells the user about it or runs the check again.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { deployment } from '@/platform/deployment';
import { links } from '@/platform/links';
import { Constants } from '@/services/Constants';
import { Navigator } from '@/services/navigation/Navigator';
import type { NoParams } from '@/services/navigation/routes';
import { legalPages } from '@/services/ownPages';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import logo from '~assets/images/logo2.png';

import { findNews, hintOf, tellNews } from './newVersion';
import { SettingGroup, SettingList, SettingRow } from './SettingRow';
import { contactSupport } from './support';

/**
 * Merges this page's route into the shared Routes interface. It affects type checking only and
 * adds nothing at run time.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    about: NoParams;
  }
}

/**
 * Matters only outside Android. If it is empty, the rating page falls back to the configured store
 * page, and if that is empty too, the rating row is left out.
 */
const appStoreId = deployment.get('appStoreId');

/** The page where users can rate the app. */
const ratingPage = Constants.isAndroid
  ? `market://details?id=${Constants.deviceInfo.bundleId}`
  : appStoreId
    ? `https://apps.apple.com/app/id${appStoreId}?action=write-review`
    : deployment.get('storePage');

/** Whether the app checks for new versions. On iPhones, the App Store itself notifies users of them. */
const looksForNews = Constants.isAndroid || Tools.isDebug();

export default function About() {
  const navigator = useNavigator();
  // Computed once when the page mounts, so later renders reuse the same year.
  const [year] = useState(() => new Date().getFullYear());
  // Where the app doesn't look for news, this resolves with undefined and findNews isn't called.
  // The row for new versions therefore has to cope with an undefined value.
  const { value: news, reload } = useLoad(async () => (looksForNews ? findNews() : undefined));
  // Operation accounts see the version row even where no check is made. The two conditions are
  // separate for that reason: this one governs only the row, looksForNews also governs the check.
  const showsNews = looksForNews || User.isOperationAccount;

  // The support button is handed over as a parameter and appears in the bar of the web page, not
  // on this page.
  const showFeatures = () =>
    navigator.push('webview', {
      url: `${deployment.get('imageHost')}/resources/versions/index.html#introduced/list`,
      title: '功能介绍',
      navBarRightItem: (
        <Touchable onPress={() => void contactSupport(new Navigator())}>
          <Text style={styles.support}>联系小二</Text>
        </Touchable>
      ),
    });

  // A failure to open the rating page is swallowed, so the tap then has no further effect here.
  // The footer lines serve as their own React keys, so no two of them may have the same text.
  return (
    <BasePage>
      <SettingList>
        <Image source={logo} style={styles.logo} />
        <SettingGroup>
          {ratingPage !== '' && (
            <SettingRow label="赏个五星好评" onPress={() => void links.open(ratingPage).catch(() => undefined)} />
          )}
          <SettingRow label="功能介绍" onPress={showFeatures} />
          <SettingRow label="用户协议" onPress={() => navigator.push('webview', { url: legalPages.agreement })} />
          <SettingRow label="隐私政策" onPress={() => navigator.push('webview', { url: legalPages.privacy })} />
          {/* If the check for a new version has failed, a tap on the row repeats it. */}
          {showsNews && (
            <SettingRow label="版本更新" value={hintOf(news)} onPress={() => (news ? tellNews(news) : reload())} />
          )}
        </SettingGroup>
        <View style={styles.footer}>
          {[
            `© ${year} Quillet`,
            deployment.get('companyName'),
            `联系我们：${deployment.get('contactEmail')}`,
            `版本：${Constants.app_version} (${Constants.bundle_version})`,
          ].map((line) => (
            <Text key={line} selectable style={styles.line}>
              {line}
            </Text>
          ))}
        </View>
      </SettingList>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  logo: { width: 90, height: 90, marginVertical: 30, alignSelf: 'center' },
  support: { fontSize: 15, lineHeight: 38, color: Theme.navBar.fontColor },
  footer: { marginTop: 40, alignItems: 'center' },
  line: { fontSize: 12, lineHeight: 22, color: Colors.grey },
});
