import { useEffect, useEffectEvent, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { useAppEvent } from '@/kit/useAppEvent';
import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import hint from '~assets/images/create_hint.png';

const key = 'create-works-hint-shown';

/** Points at the create button for a few seconds, as soon as no overlay covers the feed. Shown only once per device. */
export function CreateHint() {
  const [state, setState] = useState<'unknown' | 'due' | 'coming' | 'shown' | 'over'>('unknown');
  useEffect(() => {
    Settings.getItem(key).then(
      (stored) => setState(stored ? 'over' : 'due'),
      () => setState('over'),
    );
  }, []);

  const look = () => {
    if (state === 'due' && !Siblings.hasSiblings()) setState('coming');
  };
  useAppEvent('on-modal-shown', look);
  // On the first start, the privacy consent opens shortly after the home page, so check for overlays only after a
  // delay.
  const lookLater = useEffectEvent(look);
  useEffect(() => {
    const start = setTimeout(() => lookLater(), 2000);
    return () => clearTimeout(start);
  }, [state]);

  useEffect(() => {
    if (state !== 'shown') return;
    const end = setTimeout(() => setState('over'), 4000);
    Settings.setItem(key, 'true').catch(() => undefined);
    return () => clearTimeout(end);
  }, [state]);

  if (state !== 'coming' && state !== 'shown') return null;
  return (
    <View style={styles.place} pointerEvents="none">
      <Image source={hint} style={styles.picture} onLoad={() => setState('shown')} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 2, alignItems: 'center' },
  picture: { width: 150, height: 106 },
});
