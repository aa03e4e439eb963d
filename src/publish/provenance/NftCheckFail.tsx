import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PictureReference } from '@/models/pickedPictures';
import { pictures } from '@/platform/pictures';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import fullscreen from '~assets/images/btn_fullscreen.png';

import { ResultRow } from './ResultRow';

interface Props {
  asset: Partial<PictureReference> & { uri: string };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    nftCheckFail: Props;
  }
}

/** The result if no similar picture is recorded. The user can publish the picture and record its origin. */
export default function NftCheckFail({ asset }: Props) {
  const navigator = useNavigator();
  const height = Screen.bodyHeight - 155;

  /** Measures the picture, because photo pickers may report a wrong size for rotated photos. */
  const withSize = async () => ({ ...asset, ...(await pictures.measure(asset.uri)) });

  const tellFailure = () => Tools.toast('图片打不开，请换一张');

  const enlarge = () =>
    withSize().then(
      ({ uri, width, height: full }) =>
        Siblings.show(<ImageLightBoxNew image={{ url: uri, width, height: full }} enableDownload={false} />),
      tellFailure,
    );

  const publish = () =>
    withSize().then(({ uri, width, height: full }) => {
      const picture = { uri, width, height: full };
      navigator.push('photoIdentify', {
        orgImage: picture,
        preImage: picture,
        finalImage: picture,
        imageStyle: 0,
        makeNFT: true,
      });
    }, tellFailure);

  return (
    <BasePage navItems={{ title: { text: '溯源结果' } }}>
      <View style={styles.page}>
        <View style={styles.box}>
          <Image source={{ uri: asset.uri }} style={[styles.picture, { height }]} />
          <Touchable aria-label="全屏查看" style={styles.full} onPress={enlarge}>
            <Image source={fullscreen} style={styles.fullPicture} />
          </Touchable>
        </View>
        <ResultRow finding="*数据库中未发现本作品">
          <Touchable style={styles.publish} onPress={publish}>
            <Text style={styles.publishText}>去发布</Text>
          </Touchable>
        </ResultRow>
      </View>
    </BasePage>
  );
}

const { background, fontColor } = Theme.editor.button;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  box: { marginTop: 15, marginHorizontal: 15 },
  picture: { width: Screen.width - 30 },
  full: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  fullPicture: { width: 25, height: 25 },
  publish: {
    width: 70,
    height: 26,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: background,
  },
  publishText: { fontSize: 13, color: fontColor },
});
