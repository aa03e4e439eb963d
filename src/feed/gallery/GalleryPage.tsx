import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';

import { type GalleryPicture, type GallerySection, sections } from './sections';

const rows = sections.map((section) => ({ key: section.title, section }));

/**
 * Pictures to look at and to use, in a horizontal strip per section. A strip is loaded when it becomes visible, and
 * only once.
 */
export default function GalleryPage({ isFocused }: { isFocused: boolean }) {
  const [loaded] = useState(() => new Map<string, GalleryPicture[]>());
  /** The index of the last section that has been visible. */
  const [lastSeen, setLastSeen] = useState(-1);
  const [isOpen, setOpen] = useState(isFocused);
  if (isFocused && !isOpen) setOpen(true);
  if (!isOpen) return null;
  return (
    <RefreshableView
      data={rows}
      rowHeight={HEADER + HEIGHT}
      renderItem={({ item, index }) => (
        <PictureStrip section={item.section} isSeen={index <= lastSeen} loaded={loaded} />
      )}
      onViewableItemsChanged={({ viewableItems }) =>
        setLastSeen((last) => Math.max(last, ...viewableItems.map(({ index }) => index ?? 0)))
      }
      footerHeight={30}
    />
  );
}

interface Props {
  section: GallerySection;
  isSeen: boolean;
  /** The loaded pictures by section title. Strips that leave the screen are unmounted and lose their own state. */
  loaded: Map<string, GalleryPicture[]>;
}

function PictureStrip({ section, isSeen, loaded }: Props) {
  const navigator = useNavigator();
  const load = async () => {
    if (!isSeen) return undefined;
    const pictures = loaded.get(section.title) ?? (await section.load());
    loaded.set(section.title, pictures);
    return pictures;
  };
  const answer = useLoad(load, Number(isSeen));
  const { isLoading, hasFailed, reload } = answer;
  const pictures = answer.value ?? loaded.get(section.title);
  // The service has no pictures for this section.
  if (pictures?.length === 0) return null;
  return (
    <View style={styles.section}>
      <Touchable style={styles.header} onPress={() => section.openAll(navigator)}>
        <Text style={styles.title}>{section.title}</Text>
        <Text style={styles.all}>查看全部</Text>
      </Touchable>
      <Strip contentContainerStyle={styles.strip}>
        {pictures?.map((picture, index) => (
          <Touchable key={picture.thumb} aria-label={`第${index + 1}张图片`} onPress={() => picture.open(navigator)}>
            <RetriedImage
              source={{ uri: picture.thumb }}
              style={[styles.picture, { width: (HEIGHT * picture.width) / picture.height }]}
            />
          </Touchable>
        ))}
      </Strip>
      {isLoading && !pictures && <ActivityIndicator style={styles.over} size="large" color={Colors.grey} />}
      {hasFailed && (
        <Touchable style={styles.over} onPress={reload}>
          <Text style={styles.all}>没能加载，点击重试</Text>
        </Touchable>
      )}
    </View>
  );
}

const HEIGHT = 150;
const HEADER = 52;

const styles = StyleSheet.create({
  section: { minHeight: HEADER + HEIGHT },
  header: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'flex-end',
    height: HEADER,
    paddingHorizontal: 15,
    paddingBottom: 10,
  },
  title: { fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  all: { fontSize: 13, color: Colors.grey },
  strip: { gap: 5, paddingLeft: 15, paddingRight: 30 },
  picture: { height: HEIGHT, borderRadius: 4, backgroundColor: Theme.backgroundLight },
  over: {
    position: 'absolute',
    top: HEADER,
    left: 0,
    right: 0,
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
