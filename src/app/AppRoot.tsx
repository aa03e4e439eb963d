import './globals';

import { useEffect } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';

import { ModalHost } from '@/kit/ModalHost';
import { OffScreen } from '@/kit/OffScreen';
import { ToastHost } from '@/kit/ToastHost';
import { AppNavigator } from '@/navigation/AppNavigator';
import { deployment } from '@/platform/deployment';
import { GestureRoot } from '@/platform/GestureRoot';
import { PushSocket } from '@/services/push/PushSocket';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { startUp } from './startUp';

/**
 * The root component, mounted for as long as the app runs. Renders the screens, and above them the overlays and toasts.
 */
export function AppRoot() {
  useLiveNotices(deployment.get('staffChatId'));
  useEffect(startUp, []);
  return (
    <GestureRoot style={styles.root}>
      <View style={styles.app} onLayout={takeSize}>
        <OffScreen />
        <ModalHost>
          <AppNavigator />
        </ModalHost>
        <ToastHost />
      </View>
    </GestureRoot>
  );
}

/** Updates `Screen` with the size that the app really has. Many layouts are computed from that size. */
function takeSize({ nativeEvent }: LayoutChangeEvent) {
  const { width, height } = nativeEvent.layout;
  Screen.dimensions = { width, height };
  Screen.height = height;
}

function useLiveNotices(chatId: string) {
  useEffect(() => {
    const socket = new PushSocket();
    socket.mount(chatId);
    return () => socket.unmount();
  }, [chatId]);
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: Theme.background },
  app: { flex: 1 },
});
