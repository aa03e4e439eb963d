import './globals';

import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { Theme } from '@/theme/Theme';

import { AppMain } from './AppMain';

/** The one component that the system starts. */
export function AppRoot() {
  return (
    <GestureHandlerRootView style={styles.root}>
      <AppMain />
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: Theme.background },
});
