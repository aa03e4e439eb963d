import { Image, StyleSheet } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { copyAsset } from '@/services/uploads';
import shield from '~assets/images/btn_nft.png';

/** Lets the user check whether the origin of a picture is recorded. */
export function NftCheckEntry() {
  const navigator = useNavigator();

  async function choose() {
    if (!User.isLogin) return navigator.push('preLogin');
    const picture = await picker.library();
    if (!picture) return;
    const base64 = await files.readBase64(await copyAsset(picture));
    navigator.push('nftCheck', { asset: { uri: picture.uri, base64 } });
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
