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

/** The components of screens whose code has been downloaded. They render immediately when they are opened again. */
const loaded = new Map<Load, ComponentType<any>>();

/**
 * Downloads a screen's code in advance, so that the screen isn't empty when it first opens. If the download fails, the
 * screen shows the error when it opens.
 */
export const prepareScreen = (load: Load) =>
  load().then(
    (module) => void loaded.set(load, module.default),
    () => undefined,
  );

interface Props {
  load: Load;
  screenProps: object;
  /**
   * False for a screen that isn't visible yet. Its download is delayed, so that the visible screen can use the whole
   * bandwidth.
   */
  isWanted?: boolean;
  /** For screens that can be closed: shows a back arrow while the screen loads and after it has failed. */
  navigator?: Navigator;
}

/** The delay before the code of an invisible screen is downloaded, in milliseconds. */
const PATIENCE = 3000;

/**
 * A screen whose code is downloaded when it opens. If the download fails or the screen crashes, the user can retry or
 * go back.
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
    // After an update, the server no longer has the script files of the version that is running in this page.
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

/**
 * Shows a spinner and a back arrow if the download takes longer than 600 ms. On faster connections they would only
 * flash.
 */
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
