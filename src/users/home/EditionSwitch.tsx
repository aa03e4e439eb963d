import { useEffect, useState } from 'react';
import { Animated, Image, StyleSheet } from 'react-native';

import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import icon from '~assets/images/switch_icon.png';

const editions = {
  community: {
    name: '社区版',
    promise: '社区版将会拥有社区交流功能\n可以和更多图友交流',
    color: Colors.goldenYellow,
    event: 'SwitchCommunity',
  },
  pro: {
    name: '专业版',
    promise: '专业版将会专注于图片设计功能\n并关闭消息提醒',
    color: '#7fb6c9',
    event: 'SwitchPro',
  },
};

/** Switches the edition, also when the service can't be reached: it only records the user's choice. */
function changeEdition(isPro: boolean) {
  ask(API.users.switchPro, { isPro }).catch(() => undefined);
  Tools.UMeng.Event(editions[isPro ? 'pro' : 'community'].event);
  void Settings.setItem('is-app-pro', isPro).catch(() => undefined);
  globalThis.isAppPro = isPro;
  new Navigator().replace(isPro ? 'homePagePro' : 'homePage', {});
}

/**
 * A panel to switch between the two editions of the app: "community" with all social features, and "pro", which is only
 * for making pictures.
 */
function EditionSwitch() {
  const isPro = globalThis.isAppPro !== true;
  const { name, promise, color } = editions[isPro ? 'pro' : 'community'];
  const closeOverlay = useCloseOverlay();
  const [place] = useState(() => new Animated.Value(Screen.height));
  useEffect(() => {
    Animated.timing(place, { toValue: 0, duration: 200, useNativeDriver: true }).start();
    return () => place.stopAnimation();
  }, [place]);
  const close = (onEnd?: () => void) =>
    Animated.timing(place, { toValue: Screen.height, duration: 200, useNativeDriver: true }).start(
      ({ finished }) => finished && closeOverlay() && onEnd?.(),
    );

  return (
    <Animated.View style={[styles.panel, { transform: [{ translateY: place }] }]}>
      <Image source={icon} style={[styles.icon, { tintColor: color }]} />
      <Text style={styles.promise}>{promise}</Text>
      <Touchable style={[styles.button, { backgroundColor: color }]} onPress={() => close(() => changeEdition(isPro))}>
        <Text style={styles.switch}>切换到{name}</Text>
      </Touchable>
      <Touchable style={[styles.button, styles.cancel]} onPress={() => close()}>
        <Text style={styles.cancelText}>取消</Text>
      </Touchable>
      <Text style={styles.tip}>社区版和专业版可以自由切换</Text>
    </Animated.View>
  );
}

export const showEditionSwitch = () => Siblings.show(<EditionSwitch />, { backgroundColor: 'transparent' });

const styles = StyleSheet.create({
  panel: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Theme.background },
  icon: { width: 64, height: 64 },
  promise: {
    marginTop: 24,
    marginBottom: 40,
    fontSize: 16,
    lineHeight: 28,
    textAlign: 'center',
    color: Theme.common.fontColor,
  },
  button: {
    width: 240,
    height: 48,
    marginBottom: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
  },
  switch: { fontSize: 16, fontWeight: 'bold', color: '#191a1d' },
  cancel: { borderWidth: 1, borderColor: '#47494e' },
  cancelText: { fontSize: 16, color: Theme.common.fontColor },
  tip: { marginTop: 10, fontSize: 12, color: Colors.grey },
});
