import { type ComponentType, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Reload } from '@/kit/Reload';
import { Theme } from '@/theme/Theme';

type Load = () => Promise<{ default: ComponentType<any> }>;

/** Screens opened before, so that opening them again draws at once. */
const loaded = new Map<Load, ComponentType<any>>();

interface Props {
  load: Load;
  screenProps: object;
}

/** A screen whose file comes when it opens. Without a network it offers to try again. */
export function LazyScreen({ load, screenProps }: Props) {
  const Screen = loaded.get(load);
  const [attempt, setAttempt] = useState(1);
  const [state, setState] = useState<'loading' | 'failed' | 'ready'>('loading');

  useEffect(() => {
    if (loaded.has(load)) return;
    let left = false;
    load().then(
      (module) => {
        loaded.set(load, module.default);
        if (!left) setState('ready');
      },
      () => {
        if (!left) setState('failed');
      },
    );
    return () => {
      left = true;
    };
  }, [load, attempt]);

  function loadAgain() {
    setState('loading');
    setAttempt(attempt + 1);
  }

  if (Screen) return <Screen {...screenProps} />;
  return <View style={styles.ground}>{state === 'failed' && <Reload onReload={loadAgain} />}</View>;
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: Theme.background },
});
