import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { useAppEvent } from '@/kit/useAppEvent';
import { Settings } from '@/services/Settings';

/** How often the bar was tapped twice; who has done it so many times needs no tip. */
const key = 'index-double-press-hint';
const enough = 3;

/** What a double tap on the home tab's bar does, and the tip about it for those who scroll up a long way. */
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

/** Lies over the bar and leaves the taps to it. */
function Tip() {
  return (
    <View style={styles.tip} pointerEvents="none">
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
