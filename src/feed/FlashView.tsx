import { useEffect, useEffectEvent, useState } from 'react';
import { Image, StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useClose } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { openFromOutside } from '@/services/navigation/outside';
import { Screen } from '@/theme/Screen';

import type { Promotion } from './list/promotion';

interface Props {
  item: Promotion;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    flashView: Props;
  }
}

/** A full-screen promotion that closes automatically after five seconds. */
export default function FlashView({ item }: Props) {
  const close = useClose();
  const [seconds, setSeconds] = useState(5);
  const tick = useEffectEvent(() => {
    if (seconds > 1) setSeconds(seconds - 1);
    else close();
  });
  useEffect(() => {
    const clock = setInterval(() => tick(), 1000);
    return () => clearInterval(clock);
  }, []);

  const open = () => {
    close();
    setTimeout(() => openFromOutside('webview', { url: item.url, hideNavBar: true }), 500);
  };
  return (
    <BasePage navBarHidden statusBarStyle="light">
      <Touchable aria-label={item.subject} onPress={open}>
        <Image source={{ uri: item.image }} style={{ width: Screen.width, height: Screen.height }} />
      </Touchable>
      <Touchable style={styles.skip} onPress={close}>
        <Text style={styles.text}>{seconds}s 跳过</Text>
      </Touchable>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  skip: {
    position: 'absolute',
    top: 50,
    right: 20,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 10,
    backgroundColor: '#00000066',
  },
  text: { fontSize: 14, color: '#fff' },
});
