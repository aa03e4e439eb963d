import './globals';

import { StyleSheet } from 'react-native';

import { GestureRoot } from '@/platform/GestureRoot';
import { Theme } from '@/theme/Theme';

import { AppMain } from './AppMain';

/** The one component that the system starts. */
export function AppRoot() {
  return (
    <GestureRoot style={styles.root}>
      <AppMain />
    </GestureRoot>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: Theme.background },
});
