import { StyleSheet, Text, View } from 'react-native';

import { network } from '@/platform/network';
import { Screen } from '@/theme/Screen';

import { Constants } from '../Constants';
import { hideToast, showToast, type ToastHandle } from '../toasts';

/** The banner at the top of the screen that is visible for as long as the device is offline. */
export const offlineNotice = {
  /** True while the banner is visible or about to appear. */
  netAlerting: false,
  netInfoToast: null as ToastHandle | null,

  async showNetInfo(state?: { isConnected: boolean }): Promise<void> {
    if (!state) return;
    if (state.isConnected) return offlineNotice.hideNetInfo();
    // The reported state can be outdated, so the current state is checked before the banner appears.
    const isConnected = await network.isConnected().catch(() => undefined);
    if (isConnected) return offlineNotice.hideNetInfo();
    if (isConnected === undefined || offlineNotice.netAlerting) return;
    offlineNotice.netAlerting = true;
    offlineNotice.netInfoToast = showToast(<OfflineRow />, {
      position: 0,
      duration: 1_000_000,
      opacity: 1,
      bare: true,
      words: notice,
      onHidden: () => {
        offlineNotice.netAlerting = false;
      },
    });
  },

  hideNetInfo(): void {
    if (offlineNotice.netInfoToast !== null) hideToast(offlineNotice.netInfoToast);
    offlineNotice.netAlerting = false;
  },
};

const notice = '当前网络不可用，请检查你的网络设置';
const largestScale = 1.1;

function OfflineRow() {
  const fontSize = Math.ceil(13 * Math.min(fontScale, largestScale) * Screen.sizeScale);
  return (
    <View style={[styles.row, { width: Screen.width }]}>
      <Text allowFontScaling={false} style={styles.information}>
        ⓘ
      </Text>
      <Text allowFontScaling={false} style={[styles.text, { fontSize }]}>
        {notice}
      </Text>
      <Text allowFontScaling={false} style={styles.close}>
        ✕
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 25 + Screen.statusBarHeight,
    paddingTop: Screen.statusBarHeight,
    backgroundColor: Constants.color.yellow,
  },
  information: { marginHorizontal: 10, fontSize: 18, color: '#000' },
  text: { color: '#555' },
  close: { position: 'absolute', right: 20, top: Screen.statusBarHeight + 3, fontSize: 18, color: '#555' },
});
