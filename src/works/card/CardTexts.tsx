import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { PlainImage } from '@/platform/PlainImage';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import nftTag from '~assets/images/icon_nft.png';

import { CardHeader } from './CardHeader';
import { CardTouchable } from './CardTouchable';
import { FeaturedBadge, isFeatured } from './FeaturedBadge';
import { WorksDescription } from './WorksDescription';
import { WorksImages } from './WorksImages';
import { showTag } from './worksTexts';

interface Props {
  works: WorksRecord;
  list: { filter?: string; featureMode?: boolean };
  onPress: (works?: WorksRecord) => void;
  /** Replaces the default action of a tap on the pictures, which shows them in full size. */
  showDetail?: (works: WorksRecord) => void;
  /** Called with the index of the visible picture of the original work when the user has swiped to it. */
  onTurn: (index: number) => void;
}

/** The title, description and tags of a work. If the work is a repost, also shows the original work. */
export function CardTexts({ works, list, onPress, showDetail, onTurn }: Props) {
  const { forwardWorks } = works;
  return (
    <CardTouchable accessible={false} onPress={() => onPress()}>
      <WorksDescription item={works} {...list} />
      {forwardWorks === 'deleted' && <Text style={styles.gone}>转发的内容已被删除</Text>}
      {typeof forwardWorks === 'object' && (
        <Forwarded works={forwardWorks} {...{ list, onPress, showDetail, onTurn }} />
      )}
      <Tags works={works} list={list} />
    </CardTouchable>
  );
}

/** The original work of a repost with its author, as a card within the card. */
function Forwarded({ works, list, onPress, showDetail, onTurn }: Props) {
  return (
    <CardTouchable accessible={false} style={styles.forwarded} onPress={() => onPress(works)}>
      {works.user && !globalThis.isAppPro && <CardHeader user={works.user} />}
      <WorksImages item={works} width={Screen.width - 34} showDetail={showDetail} onSwiperIndexChanged={onTurn} />
      <View style={styles.words}>
        <WorksDescription item={works} {...list} />
        <Tags works={works} list={list} />
      </View>
    </CardTouchable>
  );
}

/** The tags of a work. The badge 精选 is only shown here if the work has no title or description to show it beside. */
function Tags({ works, list }: Pick<Props, 'works' | 'list'>) {
  const { tags = [], isNFT, title, description } = works;
  const hasBadge = isFeatured(works, list) && !title && !description;
  if (!isNFT && !hasBadge && tags.length === 0) return null;
  return (
    <View style={styles.tags}>
      {isNFT && <PlainImage source={nftTag} style={styles.nft} />}
      {hasBadge && <FeaturedBadge style={styles.badge} />}
      {tags.map((tag) => (
        <CardTouchable key={tag} style={styles.tag} onPress={() => showTag(tag)}>
          <Text style={styles.tagText}>#{tag}</Text>
        </CardTouchable>
      ))}
    </View>
  );
}

const { fontColor, fontColorLight, tagBackground } = Theme.worksItem;

const styles = StyleSheet.create({
  gone: { marginVertical: 10, fontSize: 14, lineHeight: 100, textAlign: 'center', color: fontColorLight },
  forwarded: {
    marginTop: 12,
    marginHorizontal: 16,
    borderWidth: 1,
    borderRadius: 6,
    overflow: 'hidden',
    borderColor: tagBackground,
  },
  words: { paddingVertical: 10 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', paddingHorizontal: 15, paddingTop: 8 },
  nft: { width: 36, height: 16, marginRight: 8, marginBottom: 6 },
  badge: { marginRight: 8, marginBottom: 6 },
  tag: {
    marginRight: 8,
    marginBottom: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    backgroundColor: tagBackground,
  },
  tagText: { fontSize: 12, color: fontColor },
});
