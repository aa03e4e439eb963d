import { type ComponentType, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Theme } from '@/theme/Theme';

import { Reload } from './Reload';

type Load = () => Promise<{ default: ComponentType<any> }>;

/** Screens opened before, so that opening them again draws at once. */
const loaded = new Map<Load, ComponentType<any>>();

interface Props {
  load: Load;
  screenProps: object;
}

/** A screen whose file comes when it opens. Without a network it offers to try again. */
export function LazyScreen({ load, screenProps }: Props) {
  const [Screen, setScreen] = useState(() => loaded.get(load));
  const [hasFailed, setFailed] = useState(false);

  useEffect(() => {
    if (Screen || hasFailed) return;
    let hasLeft = false;
    load().then(
      (module) => {
        loaded.set(load, module.default);
        if (!hasLeft) setScreen(() => module.default);
      },
      () => {
        if (!hasLeft) setFailed(true);
      },
    );
    return () => {
      hasLeft = true;
    };
  }, [load, Screen, hasFailed]);

  if (Screen) return <Screen {...screenProps} />;
  return <View style={styles.ground}>{hasFailed && <Reload onReload={() => setFailed(false)} />}</View>;
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: Theme.background },
});
