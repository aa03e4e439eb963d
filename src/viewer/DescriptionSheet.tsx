/*
 * Looks up a work by its id and shows its whole description as selectable, scrolling text in a
 * sheet. The open state and the close callback are passed on to FeedSheet unchanged.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { useWorks } from '@/models/useRecords';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';

import { FeedSheet } from './FeedSheet';

interface Props {
  worksId: number;
  isOpen: boolean;
  onClose: () => void;
}

/** A sheet with the complete description of a video, over the video feed. */
export function DescriptionSheet({ worksId, ...sheet }: Props) {
  // The work can be undefined, in which case MentionText gets no text and the sheet shows only its
  // title.
  const works = useWorks(worksId);
  return (
    <FeedSheet {...sheet} head={<Text style={styles.title}>全文</Text>}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.body}>
        <Text selectable style={styles.text}>
          <MentionText text={works?.description} />
        </Text>
      </ScrollView>
    </FeedSheet>
  );
}

const styles = StyleSheet.create({
  title: { textAlign: 'center', fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  body: { paddingHorizontal: 18, paddingTop: 8, paddingBottom: 80 },
  text: { fontSize: 15, lineHeight: 25, textAlign: 'justify', color: Theme.common.fontColor },
});
