import { useEffect } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';

import { ModalHost } from '@/kit/ModalHost';
import { ToastHost } from '@/kit/ToastHost';
import { AppNavigator } from '@/navigation/AppNavigator';
import { deployment } from '@/platform/deployment';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

import { CheckInButton } from './CheckInButton';
import { PushSocketClient } from './PushSocketClient';
import { startUp } from './startUp';

/** Lives as long as the app: the screens, and over them the overlays and notices. */
export function AppMain() {
  useEffect(startUp, []);
  return (
    <View style={styles.app} onLayout={takeSize}>
      <AppNavigator />
      <ModalHost />
      <PushSocketClient chatId={deployment.get('staffChatId')} />
      <ToastHost />
    </View>
  );
}

/** Whatever is measured by the screen follows the room that the app really has. */
function takeSize({ nativeEvent }: LayoutChangeEvent) {
  const { width, height } = nativeEvent.layout;
  Screen.dimensions = { width, height };
  Screen.height = height;
}

/** The way into the daily check-in, for the day when a screen offers it. */
export function showSignModal() {
  Siblings.show(<CheckInButton />);
}

const styles = StyleSheet.create({
  app: { flex: 1 },
});
