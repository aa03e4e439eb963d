import { useEffect, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Draft } from '@/templates/drafts';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import addUser from '~assets/images/home_menu_add_user.png';
import draftBox from '~assets/images/home_menu_draft.png';
import help from '~assets/images/home_menu_help.png';
import settings from '~assets/images/home_menu_settings.png';
import nameCard from '~assets/images/home_namecard_qr.png';
import edition from '~assets/images/switch_icon.png';

import { showEditionSwitch } from './EditionSwitch';

const WIDTH = 250;
const DURATION = 200;

interface Props {
  /** The user's page, which can open the application for a verified account (the "v" beside a name). */
  parent: { showApplyV(): void };
}

const helpPage = { url: `${API.eventsHost.replace(/api\/$/, '')}ql_app/help/`, title: '使用帮助', hideNavBar: false };

/** The menu of the signed-in user's own page. It slides in from the left edge. */
export function HomeMenu({ parent }: Props) {
  const closeOverlay = useCloseOverlay();
  const [place] = useState(() => new Animated.Value(-WIDTH));
  const [drafts, setDrafts] = useState<number>();
  useEffect(() => {
    Animated.timing(place, { toValue: 0, duration: DURATION, useNativeDriver: true }).start();
    Draft.query().then((box) => setDrafts(box.length));
    return () => place.stopAnimation();
  }, [place]);

  function close(go?: (navigator: Navigator) => void) {
    const navigator = new Navigator();
    Animated.timing(place, { toValue: -WIDTH, duration: DURATION, useNativeDriver: true }).start(
      ({ finished }) => finished && closeOverlay() && go?.(navigator),
    );
  }

  return (
    <Touchable accessible={false} style={styles.layer} onPress={() => close()}>
      <Animated.View style={[styles.panel, { transform: [{ translateX: place }] }]}>
        {/* Catches taps between the rows, which would otherwise close the menu. */}
        <Touchable accessible={false} style={styles.content} onPress={() => undefined}>
          <View>
            <Row icon={addUser} title="添加图友" onPress={() => close((navigator) => navigator.push('userSearch'))} />
            <Row
              icon={nameCard}
              title="我的名片"
              onPress={() => close((navigator) => navigator.push('nameCard', {}))}
            />
            <Row
              icon={draftBox}
              title="草稿箱"
              value={drafts}
              onPress={() => close((navigator) => navigator.push('draft'))}
            />
            {!Constants.isPro && (
              <Row
                icon={edition}
                title={globalThis.isAppPro ? '切换到社区版' : '切换到专业版'}
                onPress={() => close(showEditionSwitch)}
              />
            )}
          </View>
          <View style={styles.foot}>
            <Row icon={help} title="帮助" onPress={() => close((navigator) => navigator.push('webview', helpPage))} />
            <Row
              icon={settings}
              title="设置"
              onPress={() => close((navigator) => navigator.push('userSettings', { _parent: parent }))}
            />
          </View>
        </Touchable>
      </Animated.View>
    </Touchable>
  );
}

function Row({
  icon,
  title,
  value,
  onPress,
}: {
  icon: ImageSourcePropType;
  title: string;
  value?: number;
  onPress: () => void;
}) {
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <Image source={icon} tintColor="#fff" style={styles.icon} />
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.value}>{value}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  panel: { width: WIDTH, height: '100%', backgroundColor: Theme.backgroundLight },
  content: {
    flex: 1,
    justifyContent: 'space-between',
    paddingTop: Screen.statusBarHeight + 40,
    paddingBottom: Screen.isIPhoneX ? 40 : 20,
  },
  row: { flexDirection: 'row', alignItems: 'center', height: 56, paddingHorizontal: 22 },
  icon: { width: 22, height: 22 },
  title: { marginLeft: 14, fontSize: 16, color: Theme.common.fontColor },
  value: { flex: 1, textAlign: 'right', fontSize: 14, color: Colors.grey },
  foot: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: Theme.common.borderColor },
});
