import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { useAppEvent } from '@/kit/useAppEvent';
import { Settings } from '@/services/Settings';

/** The setting that counts the double taps on the bar. After `enough` of them, the user no longer sees the tip. */
const key = 'index-double-press-hint';
const enough = 3;

/**
 * Handles the double tap on the bar of the home tab, which scrolls the feed to the top. Users who scroll up a long way
 * by hand see a tip about this gesture.
 */
export function useGoTop() {
  const needsTip = useRef(true);
  const [hasTip, showTip] = useState(false);
  useEffect(() => {
    Settings.getItem<{ numbers: number }>(key).then(
      (stored) => {
        if (stored && stored.numbers >= enough) needsTip.current = false;
      },
      () => undefined,
    );
  }, []);
  useEffect(() => {
    if (!hasTip) return;
    const end = setTimeout(() => showTip(false), 1500);
    return () => clearTimeout(end);
  }, [hasTip]);

  useAppEvent('show-double-go-top-tip', () => {
    showTip(needsTip.current);
    needsTip.current = false;
  });

  function goTop() {
    needsTip.current = false;
    showTip(false);
    EventEmitter.emit('discover-go-top');
    const count = (stored: { numbers: number } | null) => ({
      numbers: Math.min((stored?.numbers ?? 0) + 1, enough + 1),
    });
    Settings.updateItem(key, count).catch(() => undefined);
  }
  return { goTop, tip: hasTip && <Tip /> };
}

/** The tip overlays the bar and takes the taps on its tabs, so that a double tap on the tip is one on the bar. */
function Tip() {
  return (
    <View style={styles.tip}>
      <Text style={styles.text}>双击头部空白区域回到顶部</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tip: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    paddingBottom: 12,
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: '#464646',
  },
  text: { fontSize: 18, fontWeight: 'bold', color: '#fff' },
});
