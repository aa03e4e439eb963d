import { Image, StyleSheet } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { picker } from '@/platform/picker';
import { Images } from '@/services/Images';
import shield from '~assets/images/btn_nft.png';

/**
 * The longest side of the picture that is sent for checking, in pixels. Larger pictures would freeze the app while they
 * are encrypted. Pictures made with the app are smaller and keep their size, because the service only reports a resized
 * copy as similar, not as identical.
 */
const longestSent = 2200;

/** A button to check whether the origin of a picture is recorded. */
export function NftCheckEntry() {
  const navigator = useNavigator();

  async function choose() {
    if (!User.isLogin) return navigator.push('preLogin');
    const picture = await picker.library();
    if (!picture) return;
    const copy = await Images.resizeImage({ uri: picture.uri, resizeSize: longestSent, quality: 40 });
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
