import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Image, StyleSheet, View } from 'react-native';

import type { ProvenanceFinding } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Loading } from '@/kit/Loading';
import { useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { reasonOf } from '@/models/ask';
import type { PictureReference } from '@/models/pickedPictures';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import scanGrid from '~assets/images/scan_grid.png';
import scanRay from '~assets/images/scan_ray.png';

interface Props {
  asset: Partial<PictureReference> & { uri: string; base64: string };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    nftCheck: Props;
  }
}

/** The timeout in milliseconds. Uploading and comparing a large photo can take minutes. */
const patience = 180_000;

/** Milliseconds until the progress bar has filled up after the response. */
const FINISH = 300;

/** Searches for a picture among those whose origin is recorded, and opens the result. */
export default function NftCheck({ asset }: Props) {
  const navigator = useNavigator();
  const close = useClose();
  const bar = useRef<Loading>(null);
  const height = Screen.bodyHeight - 157;
  const [offset] = useState(() => new Animated.Value(-260));

  useEffect(() => {
    const scan = Animated.timing(offset, {
      toValue: height - 265,
      duration: 3000,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    const loop = Animated.loop(Animated.sequence([scan, Animated.delay(80)]));
    loop.start();
    return () => loop.stop();
  }, [offset, height]);

  useEffect(() => {
    let isHere = true;
    function show({ isNFT, hasSimilar, works = [], similars = [] }: ProvenanceFinding) {
      if (isNFT) navigator.replace('fullScreenWorks', { item: works[0], works: [works[0]], singleMode: true });
      else if (hasSimilar) navigator.replace('nftCheckSimilar', { works, similars });
      else navigator.replace('nftCheckFail', { asset });
    }
    post({ url: API.works.nftCheck, data: { base64: asset.base64 }, timeout: patience, alertOnError: false }).then(
      (found) => {
        bar.current?.finish();
        setTimeout(() => isHere && show(found), FINISH);
      },
      // Only a response can say that no similar picture is recorded, so a failed request shows an error instead.
      (failure) => {
        if (!isHere) return;
        Tools.toast(reasonOf(failure, '网络似乎不太给力～'));
        close();
      },
    );
    return () => void (isHere = false);
  }, [asset, navigator, close]);

  return (
    <BasePage navItems={{ title: { text: '' } }}>
      <View style={styles.page}>
        <View style={[styles.box, { height }]}>
          <Image source={{ uri: asset.uri }} style={[styles.picture, { height }]} />
          <Animated.View style={[styles.scan, { transform: [{ translateY: offset }] }]}>
            <Image source={scanGrid} style={styles.grid} resizeMode="stretch" />
            <Image source={scanRay} style={styles.ray} resizeMode="stretch" />
          </Animated.View>
        </View>
        <View style={styles.track}>
          <Loading ref={bar} mode="progress-bar" width={Screen.width - 31} style={{ height: 15 }} />
        </View>
        <Text style={styles.text}>检索中...</Text>
      </View>
    </BasePage>
  );
}

const width = Screen.width - 30;

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', backgroundColor: Theme.background },
  box: { width, overflow: 'hidden' },
  picture: { width },
  scan: { position: 'absolute', left: 0, top: 0, width, height: 276 },
  grid: { width, height: 266 },
  ray: { position: 'absolute', top: 250, left: -10, width: width + 20, height: 26 },
  track: { width, height: 15, marginTop: 25, borderRadius: 8, overflow: 'hidden', backgroundColor: '#221F0C' },
  text: { marginTop: 20, fontSize: 20, fontWeight: '500', color: '#FED714' },
});
