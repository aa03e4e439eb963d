import { Image, StyleSheet } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { picker } from '@/platform/picker';
import { Images } from '@/services/Images';
import shield from '~assets/images/btn_nft.png';

/** In pixels. Pictures are compared by what they look like, and a weak phone encrypts a whole photo for half a minute. */
const longestSent = 1200;

/** Lets the user check whether the origin of a picture is recorded. */
export function NftCheckEntry() {
  const navigator = useNavigator();

  async function choose() {
    if (!User.isLogin) return navigator.push('preLogin');
    const picture = await picker.library();
    if (!picture) return;
    const picType = /\.png$/i.test(picture.fileName) ? 'PNG' : 'JPEG';
    const copy = await Images.resizeImage({ uri: picture.uri, resizeSize: longestSent, picType, quality: 90 });
    navigator.push('nftCheck', { asset: { uri: picture.uri, base64: copy.base64! } });
  }
  return (
    <Touchable style={styles.button} aria-label="检测图片" onPress={() => void choose().catch(() => undefined)}>
      <Image source={shield} style={styles.icon} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { width: 35, height: 35, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 25, height: 25 },
});
