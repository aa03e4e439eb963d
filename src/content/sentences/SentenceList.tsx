/*
 * Renders sentence rows as cards inside a `RefreshableView`, with an optional headline above them.
 * `SentenceList` takes out the callbacks for the cards and hands the remaining props, including
 * `data`, to the list view. The headline has its own layout but borrows the card's buttons and
 * reports to the same `onSelect`.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';
import paperclip from '~assets/images/paperclip.png';

import { CardButton, FavoriteButton, SentenceCard } from './SentenceCard';

type SentenceRow = SentenceRecord & { id: number };

/**
 * Leaves out the props that `SentenceList` sets itself, so a caller can't pass a header or
 * `renderItem` that would be overridden.
 */
interface Props
  extends
    Omit<ComponentProps<typeof RefreshableView<SentenceRow>>, 'data' | 'renderItem' | 'ListHeaderComponent'>,
    Omit<ComponentProps<typeof SentenceCard>, 'sentence'> {
  data: SentenceRow[];
  /** A sentence that is shown above the list, with its `subject` as a heading. */
  headline?: SentenceRecord;
}

/** A list of sentences as cards. The parent component provides the sentences and loads further pages. */
export function SentenceList({ headline, onSelect, onTag, onDeleted, ...list }: Props) {
  // The order of the props matters: `list` comes after `footerHeight`, so a caller can replace the
  // 110, but before the header and `renderItem`, which therefore win. A row of the type 'empty'
  // becomes a gap 20 high instead of a card. With `onDeleted`, the cards have edit and delete
  // buttons in place of the star.
  return (
    <RefreshableView
      footerHeight={110}
      {...list}
      ListHeaderComponent={() => (headline ? <Headline sentence={headline} onSelect={onSelect} /> : null)}
      renderItem={({ item }) =>
        item.type === 'empty' ? (
          <View style={styles.gap} />
        ) : (
          <SentenceCard sentence={item} onSelect={onSelect} onTag={onTag} onDeleted={onDeleted} />
        )
      }
    />
  );
}

function Headline({ sentence, onSelect }: { sentence: SentenceRecord; onSelect: Props['onSelect'] }) {
  // The headline shows `author`, but 引用 passes on `rawAuthor` in its place, which falls back to
  // `author` if it is undefined. The star sends the sentence's id to the service, so a headline
  // without an id has only the 引用 button.
  const { subject, content, author, rawAuthor = author } = sentence;
  return (
    <View style={styles.headline}>
      <View style={styles.subject}>
        <View style={styles.mark} />
        <Text style={styles.subjectText}>{subject}</Text>
      </View>
      <Text selectable style={styles.content}>
        {content}
      </Text>
      <View style={styles.foot}>
        <Text selectable style={styles.author}>
          {author}
        </Text>
        <CardButton picture={paperclip} label="引用" onPress={() => onSelect({ ...sentence, author: rawAuthor })} />
        {sentence.id !== undefined && <FavoriteButton sentence={sentence} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  gap: { height: 20 },
  headline: {
    padding: 30,
    paddingBottom: 15,
    borderBottomWidth: 8,
    borderBottomColor: Theme.background,
    backgroundColor: Theme.backgroundLight,
  },
  subject: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 24 },
  mark: { width: 6, height: 6, backgroundColor: Colors.orangeyYellow },
  subjectText: { fontSize: 12, color: Theme.common.fontColorLight },
  content: { fontSize: 18, lineHeight: 30, color: Theme.common.fontColor },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 20, marginTop: 10 },
  author: { flex: 1, fontSize: 12, color: Theme.common.fontColorLight },
});
