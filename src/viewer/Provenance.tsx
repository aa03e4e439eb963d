import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { Animated, Image, StyleSheet, View } from 'react-native';

import type { WorksImage, WorksRecord } from '@/api/works';
import { DashedLine } from '@/kit/DashedLine';
import { Icons, type IoniconName } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { UserAvatar } from '@/widgets/UserAvatar';
import sheet from '~assets/images/nft_info_bg.png';
import star from '~assets/images/nft_star.png';
import halfStar from '~assets/images/nft_star2.png';

interface Props {
  works: WorksRecord;
  picture: WorksImage;
  /** Whether the picture is visible. */
  isShown: boolean;
}

/**
 * A star on pictures whose origin is recorded. It slides to the edge after the user has seen it. A tap shows the
 * record.
 */
export function ProvenanceBadge({ works, picture, isShown }: Props) {
  const [place] = useState(() => new Animated.Value(0));
  const [isAside, setAside] = useState(false);
  useEffect(() => {
    if (!isShown || isAside) return;
    const slide = Animated.timing(place, { toValue: -50, duration: 500, useNativeDriver: true });
    slide.start(({ finished }) => finished && setAside(true));
    return () => slide.stop();
  }, [place, isShown, isAside]);

  const show = () => Siblings.show(<Certificate works={works} picture={picture} />);
  return (
    // A view that was moved by a native animation keeps its offset on phones, even after a new render. The key mounts a
    // new view at the edge instead.
    <Animated.View key={String(isAside)} style={[styles.badge, !isAside && { transform: [{ translateX: place }] }]}>
      <Touchable aria-label="存证信息" onPress={show}>
        <Image source={isAside ? halfStar : star} style={isAside ? styles.half : styles.whole} />
      </Touchable>
    </Animated.View>
  );
}

const formatDay = (seconds = 0) => (seconds ? dayjs.unix(seconds).format('YYYY年MM月DD日') : '');

function Certificate({ works, picture }: Omit<Props, 'isShown'>) {
  const { user, create_at } = works;
  return (
    <View style={styles.layer}>
      <View style={styles.sheet}>
        <Image source={sheet} style={styles.paper} />
        <Row icon="md-person" label="作者">
          <UserAvatar user={user} width={30} style={styles.avatar} showUserIndex={() => undefined} />
          <Text style={styles.value} numberOfLines={1}>
            {user?.username}
          </Text>
        </Row>
        <Row icon="md-key" label="密钥">
          <Text selectable style={[styles.value, styles.key]} numberOfLines={1}>
            {picture.nftKey}
          </Text>
        </Row>
        <Row icon="md-calendar" label="时间">
          <Text style={styles.value}>{formatDay(create_at)}</Text>
        </Row>
        <Text style={styles.note}>*QuilletNFT一经生成 溯源永远指向创作者</Text>
      </View>
      <Touchable aria-label="关闭" style={styles.close} onPress={() => Siblings.destroy()}>
        <Icons.Ionicons name="md-close" size={20} color="#fff" />
      </Touchable>
    </View>
  );
}

const Row = ({ icon, label, children }: { icon: IoniconName; label: string; children: React.ReactNode }) => (
  <>
    <View style={styles.row}>
      <Icons.Ionicons name={icon} size={16} color="#8a6d1d" />
      <Text style={styles.label}>{label}：</Text>
      {children}
    </View>
    <DashedLine width={284} color="#a98b2c80" />
  </>
);

const ink = '#23262b';

const styles = StyleSheet.create({
  badge: { position: 'absolute', left: 0, top: 40 },
  whole: { width: 90, height: 77 },
  half: { width: 35, height: 56, marginTop: 10 },
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  sheet: { width: 330, height: 270, padding: 23, paddingTop: 62, borderRadius: 8, overflow: 'hidden' },
  paper: { position: 'absolute', left: 0, top: 0, width: 330, height: 270 },
  row: { height: 44, flexDirection: 'row', alignItems: 'center' },
  label: { flexShrink: 0, marginLeft: 6, fontSize: 14, fontWeight: 'bold', color: ink },
  avatar: { paddingLeft: 0 },
  value: { flexShrink: 1, fontSize: 14, color: ink },
  key: { fontSize: 12 },
  note: { marginTop: 12, fontSize: 10, color: '#6b6557' },
  close: {
    width: 37,
    height: 37,
    marginTop: 20,
    borderRadius: 19,
    borderWidth: 1,
    borderColor: '#fff',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
