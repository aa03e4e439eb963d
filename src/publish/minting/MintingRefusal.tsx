import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import broken from '~assets/images/publish_fail.png';
import largeStar from '~assets/images/publish_star1.png';
import smallStar from '~assets/images/publish_star2.png';

interface Props {
  /** The number of pictures whose origin is already recorded, or that are similar to such a picture. */
  count: number;
  onContinue: () => void;
}

/**
 * Tells the author that the origin of some pictures can't be recorded. The author can choose other pictures, or publish
 * the work without recording.
 */
function MintingRefusal({ count, onContinue }: Props) {
  return (
    <View role="dialog" aria-label="【NFT铸造失败】" style={[styles.page, { height: Screen.getHeight() }]}>
      <Image source={broken} style={styles.broken} />
      <View style={styles.card}>
        <Text style={styles.title}>【NFT铸造失败】</Text>
        <Text style={styles.text}>
          {`您本次发布的作品中包含了 ${count} 个已存在或相似的NFT作品，如继续发布本次将以普通作品发布~`}
        </Text>
        <Image source={largeStar} style={styles.largeStar} />
        <Image source={smallStar} style={styles.smallStar} />
      </View>
      <View style={styles.buttons}>
        <Touchable style={[styles.button, styles.back]} onPress={() => Siblings.destroy()}>
          <Text style={[styles.buttonText, styles.backText]}>返回修改</Text>
        </Touchable>
        <Touchable style={styles.button} onPress={onContinue}>
          <Text style={styles.buttonText}>继续发布</Text>
        </Touchable>
      </View>
    </View>
  );
}

export const showMintingRefusal = (props: Props) =>
  Siblings.show(<MintingRefusal {...props} />, { backgroundColor: '#00000070' });

const styles = StyleSheet.create({
  page: { width: Screen.width, alignItems: 'center', justifyContent: 'center' },
  broken: { width: 205, height: 133 },
  card: {
    width: Screen.width - 80,
    minHeight: 130,
    marginTop: 16,
    padding: 20,
    borderRadius: 10,
    backgroundColor: Colors.goldenYellow,
  },
  title: { fontSize: 18, fontWeight: '500', textAlign: 'center', color: '#191A1D' },
  text: { marginTop: 10, fontSize: 13, lineHeight: 20, color: '#191A1D' },
  largeStar: { position: 'absolute', top: -39, right: -20, width: 65, height: 78 },
  smallStar: { position: 'absolute', bottom: -8, left: -8, width: 21, height: 24 },
  buttons: { flexDirection: 'row', gap: 30, marginTop: 30 },
  button: {
    width: 110,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#27262B',
  },
  back: { backgroundColor: Theme.editor.button.background },
  buttonText: { fontSize: 15, fontWeight: '500', color: Theme.common.fontColor },
  backText: { color: Theme.editor.button.fontColor },
});
