import { createRef } from 'react';
import { Image, ImageBackground, StyleSheet, View } from 'react-native';

import type { WorksImage, WorksRecord } from '@/api/works';
import { Base, type SceneProps } from '@/kit/Base';
import { Icons } from '@/kit/Icons';
import type { NavItems } from '@/kit/navItems';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';
import certificate from '~assets/images/nft_success_bg.png';
import watermark from '~assets/images/nft_watermark_light.png';

import { goHome } from './goHome';

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublishDoneNft: { works: WorksRecord };
  }
}

/** Shows the certificates of the pictures whose origin has just been recorded. */
export default class WorksPublishDoneNft extends Base<{ works: WorksRecord }, { page: number }> {
  override navItems: NavItems = {
    title: { text: '发布成功' },
    leftItem: {
      component: (
        <Touchable
          style={{ flexDirection: 'row', alignItems: 'center', paddingBottom: 5 }}
          onPress={() => this.navigator.pop()}
        >
          <Icons.Ionicons name="ios-arrow-back" size={30} color={Theme.navBar.fontColor} />
          <Text style={{ marginLeft: 8, marginBottom: 6, fontSize: 17, color: Theme.navBar.fontColor }}>编辑</Text>
        </Touchable>
      ),
    },
    rightItem: { text: '完成', style: { color: Colors.goldenYellow } },
    style: { borderBottomWidth: 1, borderBottomColor: Theme.common.borderColor },
  };

  private pager = createRef<PagerHandle>();

  constructor(props: { works: WorksRecord } & SceneProps) {
    super(props, { page: 0 });
  }

  override onRight() {
    goHome(this.navigator);
  }

  override getView() {
    const { images = [], create_at = 0 } = this.props.works;
    const { page } = this.state;
    return (
      <View style={styles.page}>
        <View style={styles.pager}>
          <Pager ref={this.pager} onPageChange={(reached) => this.setState({ page: reached })}>
            {images.map((image) => (
              <Certificate key={image.image} image={image} date={new Date(create_at * 1000)} />
            ))}
          </Pager>
          {page > 0 && <Turn label="上一张" icon="ios-arrow-back" onPress={() => this.pager.current?.turnBy(-1)} />}
          {page < images.length - 1 && (
            <Turn label="下一张" icon="ios-arrow-forward" onPress={() => this.pager.current?.turnBy(1)} />
          )}
          {images.length > 1 && <PagerDots count={images.length} page={page} />}
        </View>
      </View>
    );
  }
}

interface CertificateProps {
  image: WorksImage;
  date: Date;
}

const Certificate = ({ image: { mediumThumb, nftKey }, date }: CertificateProps) => (
  <ImageBackground source={certificate} style={styles.card}>
    <View style={styles.frame}>
      {/* Shows the whole picture, because it may have text near its edges. A blurred copy fills the rest of the frame. */}
      <RetriedImage source={{ uri: mediumThumb }} blurRadius={20} style={[styles.picture, styles.ground]} />
      <RetriedImage source={{ uri: mediumThumb }} resizeMode="contain" style={styles.picture} />
    </View>
    <Image source={watermark} style={styles.watermark} />
    <Text withoutScale numberOfLines={1} style={styles.row}>
      密钥：{nftKey}
    </Text>
    <Text withoutScale style={styles.row}>
      时间：{`${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`}
    </Text>
    <Text withoutScale style={styles.note}>
      *此链为本作品唯一数字凭证，一经创建不可更改
    </Text>
  </ImageBackground>
);

interface TurnProps {
  label: string;
  icon: 'ios-arrow-back' | 'ios-arrow-forward';
  onPress: () => void;
}

const Turn = ({ label, icon, onPress }: TurnProps) => (
  <Touchable
    aria-label={label}
    style={[styles.turn, icon === 'ios-arrow-back' ? { left: 4 } : { right: 4 }]}
    onPress={onPress}
  >
    <Icons.Ionicons name={icon} size={26} color={Colors.goldenYellow} />
  </Touchable>
);

const dark = '#090A0B';

/** Shrinks the certificate on small screens, so that it isn't cut off. */
const scale = Math.min(1, (Screen.width - 20) / 330);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  pager: { height: Math.min(560, Screen.bodyHeight) },
  card: {
    width: 330,
    height: 470,
    marginTop: 45,
    padding: 17,
    alignSelf: 'center',
    transform: [{ scale }],
    transformOrigin: 'top',
  },
  frame: { width: 295, height: 310, borderWidth: 1, borderColor: '#00FFD250', overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
  ground: { position: 'absolute', opacity: 0.4 },
  watermark: { position: 'absolute', top: 20, left: 25, width: 25, height: 25 },
  row: { width: 295, height: 15, marginTop: 13, paddingLeft: 5, fontSize: 11, lineHeight: 15, color: dark },
  note: { marginTop: 16, paddingLeft: 5, fontSize: 10, color: dark },
  turn: { position: 'absolute', top: 250, padding: 4 },
});
