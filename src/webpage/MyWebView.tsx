import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { OptionSheet } from '@/kit/OptionSheet';
import { Reload } from '@/kit/Reload';
import { useBack, useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useKeyboardRoom } from '@/kit/useKeyboardHeight';
import { useUserId } from '@/models/useRecords';
import { deployment } from '@/platform/deployment';
import { WebPage } from '@/platform/WebPage';
import type { WebPageHandle, WebPageState } from '@/platform/WebPage.types';
import { charactersOf } from '@/services/characters';
import { API } from '@/services/endpoints';
import { isSet } from '@/services/navigation/outside';
import { isOwnPage } from '@/services/ownPages';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { answerPage } from './bridge';
import { isStartPage, pageAddress } from './pageAddress';

interface Props {
  url: string;
  /** Longer titles are cut off after 12 characters. */
  title?: string;
  /** Hides the navigation bar. The page then gets its own button to close it. */
  hideNavBar?: boolean;
  hideStatusBar?: boolean;
  /** A button for the right end of the navigation bar, which replaces the reload button. */
  navBarRightItem?: ReactNode;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    webview: Props;
  }
}

const mostOfTitle = 12;

function shorten(title: string): string {
  const letters = charactersOf(title);
  return letters.length > mostOfTitle ? `${letters.slice(0, mostOfTitle).join('')}...` : title;
}

const rulesPage = `${API.msHost.replace(/api\/$/, '')}web/events/#/events/25/explain`;

/**
 * Shows a web page inside the app. The company's own pages receive the signed-in user, and can call functions of the
 * app.
 */
export default function MyWebView({ url: start, title = '', navBarRightItem, ...flags }: Props) {
  const [hideNavBar, hideStatusBar] = [isSet(flags.hideNavBar), isSet(flags.hideStatusBar)];
  const navigator = useNavigator();
  const page = useRef<WebPageHandle>(null);
  const shown = useRef(start);
  // A page that has requested a sign-in only learns from its URL who has signed in, so load the new URL.
  const userId = useUserId();
  const addressOf = (url: string) => pageAddress(url, User, isAppPro());
  const [opened, setOpened] = useState(() => ({ userId, address: addressOf(start) }));
  if (opened.userId !== userId) setOpened({ userId, address: addressOf(start) });
  const [isLoading, setLoading] = useState(true);
  const [hasFailed, setFailed] = useState(false);
  const [canGoBack, setCanGoBack] = useState(false);
  const keyboardRoom = useKeyboardRoom();

  // A page may open another screen on top of itself and then ask to be closed. `useClose` still closes the right
  // screen.
  const close = useClose();
  function goBack() {
    if (canGoBack) page.current?.goBack();
    else close();
    return true;
  }
  useBack(goBack);
  // While the user can go back within the web view, swiping from the screen's edge must not close the whole screen.
  const navigation = useNavigation();
  useEffect(() => navigation.setOptions({ gestureEnabled: !canGoBack }), [navigation, canGoBack]);

  function follow(state: WebPageState) {
    shown.current = state.url;
    if (state.loading) return;
    setLoading(false);
    setCanGoBack(state.canGoBack && !isStartPage(state.url, start));
  }

  function reply(message: object) {
    if (isOwnPage(shown.current)) page.current?.postMessage(JSON.stringify(message), new URL(shown.current).origin);
  }

  /** On iOS, no other event follows a failed load, so the loading indicator is hidden here. */
  function fail() {
    setLoading(false);
    setFailed(true);
  }

  const reload = () => {
    setLoading(true);
    setFailed(false);
    page.current?.reload();
  };
  const showOrders = () => {
    if (!User.isLogin) navigator.push('preLogin');
    else setOpened((now) => ({ ...now, address: addressOf(deployment.get('shopOrders')) }));
  };
  const showRules = () => navigator.push('webview', { url: rulesPage, title: '中华之美活动说明' });

  const shop = deployment.get('shopHost');
  const isShop = (shop !== '' && start.indexOf(shop) >= 0) || start.indexOf('show-order=true') > 0;
  const showMenu = () =>
    OptionSheet.show([
      { subject: '我的订单', onPress: showOrders },
      { subject: '刷新', onPress: reload },
    ]);
  const buttons = isShop ? (
    <BarButton icon="ios-more" label="更多" onPress={showMenu} />
  ) : (
    <View style={styles.row}>
      {title === '中华之美' && <BarButton icon="ios-help-circle-outline" label="活动说明" onPress={showRules} />}
      <BarButton icon="md-refresh" label="刷新" onPress={reload} />
    </View>
  );
  const arrows = (
    <View style={[styles.row, styles.arrows]}>
      <BarButton icon="ios-arrow-back" label="返回" size={30} onPress={goBack} />
      {canGoBack && <BarButton icon="md-close" label="关闭" onPress={close} />}
    </View>
  );

  return (
    <BasePage
      navItems={{
        title: { text: shorten(title) },
        leftItem: { component: arrows },
        rightItem: { component: navBarRightItem ?? buttons },
      }}
      navBarHidden={hideNavBar}
      statusBarHidden={hideStatusBar && !Screen.isIPhoneX}
      statusBarStyle="default"
      isLoading={isLoading}
    >
      <View style={[styles.page, keyboardRoom]}>
        <WebPage
          ref={page}
          uri={opened.address}
          isSwipedBack={canGoBack}
          onStateChange={follow}
          onFailure={fail}
          onClose={close}
          onMessage={(json, sender) => void answerPage(json, isOwnPage(sender), { navigator, close, reply })}
        />
      </View>
      {hasFailed && (
        <View style={styles.cover}>
          <Reload onReload={reload} />
        </View>
      )}
      {hideNavBar && (
        <Touchable style={[styles.back, { top: Screen.isNotch ? 40 : 20 }]} onPress={close}>
          <Icons.Ionicons name="ios-arrow-back" size={18} color={Theme.common.fontColor} />
          <Text style={styles.backText}>返回</Text>
        </Touchable>
      )}
    </BasePage>
  );
}

/** Whether the user has chosen the pro edition. */
const isAppPro = () => globalThis.isAppPro === true;

const styles = StyleSheet.create({
  page: { flex: 1 },
  cover: { position: 'absolute', top: 0, left: 0, right: 0, bottom: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 24 },
  /** Aligns the back arrow with that of other screens. */
  arrows: { marginLeft: -7 },
  back: {
    position: 'absolute',
    left: 15,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderRadius: 18,
    backgroundColor: '#191a1dcc',
  },
  backText: { marginLeft: 4, fontSize: 14, color: Theme.common.fontColor },
});
