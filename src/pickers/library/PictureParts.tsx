/** The components that the page of a library photo and the page of a gallery picture share. */
import type { ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { copyOf } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

interface PageProps {
  isLoading: boolean;
  onDownload: () => void;
  /** Starts a new picture with the photo or artwork of the page. */
  onMake: () => void;
  children: ReactNode;
}

export function PicturePage({ isLoading, onDownload, onMake, children }: PageProps) {
  const buttons = (
    <View style={styles.buttons}>
      <Touchable aria-label="下载" onPress={onDownload}>
        <Icons.Ionicons name="md-download" size={24} color={Theme.navBar.fontColor} />
      </Touchable>
      <Touchable onPress={onMake}>
        <Text style={styles.make}>制作</Text>
      </Touchable>
    </View>
  );
  return (
    <BasePage navItems={{ rightItem: { component: buttons } }} isLoading={isLoading}>
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        {children}
      </ScrollView>
    </BasePage>
  );
}

export function FavoriteRow({ isFavorite, onPress }: { isFavorite: boolean; onPress: () => void }) {
  return (
    <Touchable aria-pressed={isFavorite} style={styles.favorite} onPress={onPress}>
      <Image source={isFavorite ? starOn : starOff} style={styles.star} />
      <Text style={styles.favoriteText}>收藏</Text>
    </Touchable>
  );
}

export const SectionTitle = ({ children }: { children: string }) => <Text style={styles.title}>{children}</Text>;

interface Tag {
  name: string;
  count: number;
  image: string;
}

/**
 * The tags of a picture, each with the number of pictures that have the same tag. A tap on a tag shows those pictures.
 */
export function TagTiles({ tags, onPress }: { tags: Tag[]; onPress: (name: string) => void }) {
  if (tags.length === 0) return null;
  return (
    <>
      <SectionTitle>更多包含该图片的分类</SectionTitle>
      <View style={styles.tags}>
        {tags.map(({ name, count, image }) => (
          <Touchable key={name} onPress={() => onPress(name)}>
            <View style={styles.tag}>
              <RetriedImage
                source={{ uri: copyOf(image, { width: 400 }) }}
                style={[StyleSheet.absoluteFill, styles.tagPicture]}
              />
              <View style={styles.shade} />
              <Text style={styles.tagText}>{`${count}张`}</Text>
              <Text style={styles.tagText}>{`# ${name}`}</Text>
            </View>
          </Touchable>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', alignItems: 'center', minHeight: 38, gap: 16 },
  make: { fontSize: 17, lineHeight: 38, fontWeight: 'bold', color: Colors.orangeyYellow },
  page: { flex: 1, backgroundColor: Theme.background },
  content: { paddingBottom: 50 },
  favorite: { flexDirection: 'row', alignSelf: 'flex-end', alignItems: 'center', height: 44, paddingHorizontal: 16 },
  star: { width: 22, height: 21, marginRight: 6 },
  favoriteText: { fontSize: 14, color: Theme.common.fontColor },
  title: {
    marginTop: 20,
    marginBottom: 12,
    marginHorizontal: 16,
    fontSize: 15,
    fontWeight: 'bold',
    color: Theme.common.fontColor,
  },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingHorizontal: 16 },
  tag: { width: Math.floor((Screen.width - 44) / 2), height: 60, alignItems: 'center', justifyContent: 'center' },
  tagPicture: { borderRadius: 4 },
  shade: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    borderRadius: 4,
    backgroundColor: 'rgba(0, 0, 0, 0.4)',
  },
  tagText: { fontSize: 13, lineHeight: 20, color: '#fff' },
});
