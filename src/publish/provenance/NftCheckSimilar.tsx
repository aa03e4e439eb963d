import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';
import { UserAvatar } from '@/widgets/UserAvatar';
import nftTag from '~assets/images/icon_nft.png';

import { ResultRow } from './ResultRow';

interface Props {
  works: WorksRecord[];
  /** The pictures that are similar to the checked picture, as values of `nft` in the works' images. */
  similars: string[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    nftCheckSimilar: Props;
  }
}

/** Lists works whose recorded pictures are similar to the checked picture. */
export default function NftCheckSimilar({ works, similars }: Props) {
  const navigator = useNavigator();
  const open = (item: WorksRecord) => navigator.push('fullScreenWorks', { item, works: [item], singleMode: true });
  return (
    <BasePage navItems={{ title: { text: '溯源结果' } }}>
      <View style={styles.page}>
        <ScrollView contentContainerStyle={styles.grid}>
          {works.map((item) => (
            <SimilarWorks key={item.id} works={item} similars={similars} onPress={() => open(item)} />
          ))}
        </ScrollView>
        <View style={styles.result}>
          <ResultRow
            finding={
              <>
                *数据库中发现 <Text style={styles.count}>{`${works.length}个`}</Text> 相似作品
              </>
            }
          />
        </View>
      </View>
    </BasePage>
  );
}

interface TileProps extends Pick<Props, 'similars'> {
  works: WorksRecord;
  onPress: () => void;
}

function SimilarWorks({ works: { images = [], title, description, user }, similars, onPress }: TileProps) {
  const shown = images.findLast(({ nft }) => nft !== undefined && similars.includes(nft)) ?? images[0];
  const words = title || description;
  return (
    <Touchable style={styles.tile} onPress={onPress}>
      <RetriedImage source={{ uri: shown?.mediumThumb }} style={styles.picture} />
      <Image source={nftTag} style={styles.tag} />
      {words !== '' && (
        <Text numberOfLines={2} style={styles.words}>
          <MentionText text={words} showDetail={false} />
        </Text>
      )}
      {!globalThis.isAppPro && (
        <View style={styles.author}>
          <UserAvatar user={user} width={20} vIconSize={7} />
          <Text numberOfLines={1} style={styles.name}>
            {user?.username}
          </Text>
        </View>
      )}
    </Touchable>
  );
}

const side = Math.floor((Screen.width - 15) / 2);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 2.5, paddingBottom: 30 },
  tile: { width: side, margin: 2.5, borderRadius: 4, overflow: 'hidden', backgroundColor: Theme.worksItem.background },
  picture: { width: side, height: (side * 208) / 187 },
  tag: { position: 'absolute', left: 8, top: 8, width: 28, height: 12 },
  words: { margin: 8, marginBottom: 0, fontSize: 14, lineHeight: 20, color: Theme.worksItem.fontColor },
  author: { flexDirection: 'row', alignItems: 'center', gap: 6, padding: 8 },
  name: { flex: 1, fontSize: 12, color: Theme.worksItem.fontColorLight },
  result: { height: 145 },
  count: { color: Colors.goldenYellow },
});
