import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { appFiles } from '@/platform/appFiles';
import type { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { Guard } from './Guard';
import { Reload } from './Reload';
import { SceneNavigationBar } from './SceneNavigationBar';

type Load = () => Promise<{ default: ComponentType<any> }>;

/** Screens opened before, so that opening them again draws at once. */
const loaded = new Map<Load, ComponentType<any>>();

/** Fetches a screen's file ahead, so that its first opening shows no empty page. A failure shows when it opens. */
export const prepareScreen = (load: Load) =>
  load().then(
    (module) => void loaded.set(load, module.default),
    () => undefined,
  );

interface Props {
  load: Load;
  screenProps: object;
  /** False: the user doesn't see it yet, and what they do see has the network to itself for a while. */
  isWanted?: boolean;
  /** For screens that one can leave: an arrow leads back from where the screen should be. */
  navigator?: Navigator;
}

/** In milliseconds. */
const PATIENCE = 3000;

/**
 * A screen whose file comes when it opens. Without a network it offers to try again, as when the screen breaks: the way
 * back stays.
 */
export function LazyScreen({ load, screenProps, isWanted = true, navigator }: Props) {
  const [Screen, setScreen] = useState(() => loaded.get(load));
  const [hasFailed, setFailed] = useState(false);

  useEffect(() => {
    if (Screen || hasFailed) return;
    let hasLeft = false;
    const start = () =>
      load().then(
        (module) => {
          loaded.set(load, module.default);
          if (!hasLeft) setScreen(() => module.default);
        },
        () => {
          if (!hasLeft) setFailed(true);
        },
      );
    const later = isWanted ? void start() : setTimeout(start, PATIENCE);
    return () => {
      hasLeft = true;
      clearTimeout(later ?? undefined);
    };
  }, [load, Screen, hasFailed, isWanted]);

  if (Screen) {
    return (
      <Guard
        instead={(retry) => (
          <Placeholder navigator={navigator}>
            <Reload onReload={retry} />
          </Placeholder>
        )}
      >
        <Screen {...screenProps} />
      </Guard>
    );
  }
  if (!hasFailed) return <SlowSign navigator={navigator} />;
  function reload() {
    setFailed(false);
    // After an update the service no longer has the files that this page asks for.
    void appFiles.renewIfUpdated();
  }
  return (
    <Placeholder navigator={navigator}>
      <Reload onReload={reload} onReturn={() => setFailed(false)} />
    </Placeholder>
  );
}

interface PlaceholderProps extends Pick<Props, 'navigator'> {
  children: ReactNode;
}

const Placeholder = ({ navigator, children }: PlaceholderProps) => (
  <View style={styles.ground}>
    {children}
    {navigator && <SceneNavigationBar component={{ navigator }} />}
  </View>
);

/** Over a slow line. Otherwise the file is there before anybody has begun to wait. */
function SlowSign({ navigator }: Pick<Props, 'navigator'>) {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), 600);
    return () => clearTimeout(timer);
  }, []);
  if (!isSlow) return <View style={styles.ground} />;
  return (
    <Placeholder navigator={navigator}>
      <ActivityIndicator size="large" color={Colors.grey} style={StyleSheet.absoluteFill} />
    </Placeholder>
  );
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: Theme.background },
});
