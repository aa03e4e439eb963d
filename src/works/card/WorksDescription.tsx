import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { effectiveScale, scaled } from '@/kit/textScale';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';

import { CardTouchable } from './CardTouchable';
import { FeaturedBadge, isFeatured } from './FeaturedBadge';

interface Props {
  item: WorksRecord;
  /** The filter of the list that contains the work. */
  filter?: string;
  /** Whether the list contains only featured works, which then don't need the badge 精选. */
  featureMode?: boolean;
}

const LINE_HEIGHT = 21;
const MOST_LINES = 4;

/** The title and description of a work. Long descriptions are cut off after four lines until the user expands them. */
export function WorksDescription({ item, filter, featureMode }: Props) {
  const [isLong, setLong] = useState(false);
  const [isWhole, setWhole] = useState(false);
  const { title, description } = item;
  if (!title && !description) return null;

  const hasBadge = isFeatured(item, { filter, featureMode });
  const shownHeight = MOST_LINES * scaled(LINE_HEIGHT, effectiveScale(globalThis.fontScale || 1, {}));
  return (
    <View style={styles.box}>
      {title && (
        <Text style={styles.title} selectable>
          {hasBadge && '\u3000\u3000 '}
          {title}
        </Text>
      )}
      {description && (
        <View style={[styles.clip, !isWhole && { maxHeight: shownHeight }]}>
          <View
            style={styles.text}
            // The tolerance of 10 points allows for text that is rendered slightly higher than calculated.
            onLayout={({ nativeEvent }) => nativeEvent.layout.height > shownHeight + 10 && setLong(true)}
          >
            <Text style={styles.description} selectable>
              {hasBadge && !title && '\u3000\u3000\u3000'}
              <MentionText text={description} />
            </Text>
          </View>
        </View>
      )}
      {hasBadge && <FeaturedBadge style={[styles.badge, title ? styles.besideTitle : styles.besideText]} />}
      {isLong && (
        <CardTouchable style={styles.expand} onPress={() => setWhole(!isWhole)}>
          <Text style={styles.expandText}>{isWhole ? '收起' : '查看全文'}</Text>
        </CardTouchable>
      )}
    </View>
  );
}

const { fontColor } = Theme.worksItem;

const styles = StyleSheet.create({
  box: { paddingHorizontal: 15 },
  title: { marginTop: 10, marginBottom: 10, fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: fontColor },
  clip: { overflow: 'hidden' },
  // The text must not shrink to the height of the container that clips it, because `onLayout` measures its full height.
  text: { flexShrink: 0 },
  description: { fontSize: 15, lineHeight: LINE_HEIGHT, color: fontColor },
  badge: { position: 'absolute', left: 15 },
  besideTitle: { top: 14 },
  besideText: { top: 2 },
  expand: { alignSelf: 'flex-start', paddingVertical: 6 },
  expandText: { fontSize: 14, color: Colors.goldenYellow },
});
