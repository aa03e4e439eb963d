import { Image, StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';
import { PostDate } from '@/widgets/PostDate';
import { showUser } from '@/widgets/UserAvatar';
import { MakeSameButton } from '@/works/card/MakeSameButton';
import { originals, PrivateMark, showTag, ViewsText } from '@/works/card/worksTexts';
import nftTag from '~assets/images/icon_nft.png';

interface Props {
  works: WorksRecord;
  /** The index of the visible picture. */
  pictureIndex: number;
}

/** The texts below the pictures on a work's page, such as title, description and tags. */
export function PageTexts({ works, pictureIndex }: Props) {
  const { id, title, description, tags = [], isNFT, original = 0, create_at, forwardWorks } = works;
  const forwarded = forwardWorks === 'deleted' ? undefined : forwardWorks;
  return (
    <View style={styles.box}>
      {forwarded?.user && (
        <Touchable style={styles.forward} onPress={() => showUser(forwarded.user)}>
          <Text style={styles.light}>
            转载作品{'  '}原创作者<Text style={styles.link}>@{forwarded.user.username}</Text>
          </Text>
        </Touchable>
      )}
      {forwardWorks === 'deleted' && <Text style={[styles.light, styles.forward]}>转发的内容已被删除</Text>}
      {title && (
        <Text selectable style={styles.title}>
          {title}
        </Text>
      )}
      {description && (
        <Text selectable style={styles.description}>
          <MentionText text={description} />
        </Text>
      )}
      {tags.length > 0 && (
        <Strip style={styles.tags}>
          {isNFT && <Image source={nftTag} style={styles.nft} />}
          {tags.map((tag) => (
            <Touchable key={tag} style={styles.tag} onPress={() => showTag(tag)}>
              <Text style={styles.tagText}># {tag}</Text>
            </Touchable>
          ))}
        </Strip>
      )}
      <View style={styles.facts}>
        <PostDate date={create_at} style={styles.fact} textStyle={styles.light} />
        <ViewsText worksId={id} containerStyle={styles.fact} textStyle={styles.light} />
        {/* This page has no label for reposts, for which `original` is 4. */}
        {original < 4 && originals[original] && <Text style={[styles.light, styles.fact]}>{originals[original]}</Text>}
        {!works.public && (
          <PrivateMark
            worksId={id}
            icon={<Icons.Ionicons name="md-contacts" size={16} color={Colors.grey} />}
            containerStyle={styles.private}
            textStyle={[styles.light, styles.word]}
          />
        )}
        <View style={styles.rest} />
        <MakeSameButton item={works} index={pictureIndex} from="works-image" />
      </View>
    </View>
  );
}

const { fontColor } = Theme.worksItem;

const styles = StyleSheet.create({
  box: { paddingTop: 14, borderBottomWidth: 10, borderBottomColor: Theme.background },
  forward: { paddingHorizontal: 15, paddingBottom: 10 },
  link: { color: Colors.blue },
  title: {
    marginBottom: 10,
    paddingHorizontal: 15,
    fontSize: 18,
    lineHeight: 26,
    fontWeight: 'bold',
    color: fontColor,
  },
  description: { marginBottom: 12, paddingHorizontal: 15, fontSize: 15, lineHeight: 23, color: fontColor },
  tags: { flexGrow: 0, marginBottom: 12, paddingLeft: 15 },
  nft: { width: 28, height: 12, marginTop: 7, marginRight: 8 },
  tag: {
    height: 26,
    justifyContent: 'center',
    marginRight: 8,
    paddingHorizontal: 10,
    borderRadius: 13,
    backgroundColor: Theme.worksItem.tagBackground,
  },
  tagText: { fontSize: 12, color: fontColor },
  facts: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: 6,
    paddingLeft: 15,
    paddingBottom: 10,
  },
  fact: { marginRight: 10 },
  light: { fontSize: 12, color: Colors.grey },
  private: { flexDirection: 'row', alignItems: 'center' },
  word: { marginLeft: 4 },
  rest: { flex: 1 },
});
