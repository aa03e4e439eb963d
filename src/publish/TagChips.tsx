import { Image, ScrollView, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import remove from '~assets/images/pre_publish_tag_delete.png';

interface ChosenProps {
  tags: string[];
  onDelete: (tag: string) => void;
}

export function ChosenTags({ tags, onDelete }: ChosenProps) {
  return (
    <ChipRow>
      {tags.map((tag) => (
        <View key={tag} style={styles.chosen}>
          <Text style={styles.text}>#{tag}</Text>
          <Touchable style={styles.delete} aria-label={`删除${tag}`} onPress={() => onDelete(tag)}>
            <Image source={remove} style={styles.deletePicture} />
          </Touchable>
        </View>
      ))}
    </ChipRow>
  );
}

interface SuggestionProps {
  historyTags: string[];
  onShowTags: () => void;
  onMention: () => void;
  onAdd: (tag: string) => void;
}

/** Ways to say more of a work: topics, people, and the tags used last. */
export function Suggestions({ historyTags, onShowTags, onMention, onAdd }: SuggestionProps) {
  return (
    <>
      <ChipRow>
        <Touchable style={styles.chip} onPress={onShowTags}>
          <Text style={styles.text}># 话题</Text>
        </Touchable>
        <Touchable style={styles.chip} onPress={onMention}>
          <Text style={styles.text}>@用户</Text>
        </Touchable>
      </ChipRow>
      {historyTags.length > 0 && (
        <ChipRow>
          {historyTags.map((tag) => (
            <Touchable key={tag} style={styles.chip} onPress={() => onAdd(tag)}>
              <Text style={[styles.text, styles.quiet]}>#{tag}</Text>
            </Touchable>
          ))}
        </ChipRow>
      )}
    </>
  );
}

const ChipRow = ({ children }: { children: React.ReactNode }) => (
  <ScrollView
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.row}
  >
    {children}
  </ScrollView>
);

const chip = {
  height: 28,
  paddingHorizontal: 12,
  borderRadius: 14,
  justifyContent: 'center',
  backgroundColor: Theme.worksItem.tagBackground,
} as const;

const styles = StyleSheet.create({
  row: { paddingHorizontal: 15, paddingVertical: 8, gap: 10 },
  chip,
  chosen: { ...chip, marginRight: 4 },
  text: { fontSize: 13, color: Theme.common.fontColor },
  quiet: { color: Theme.common.fontColorLight },
  delete: { position: 'absolute', top: -7, right: -8 },
  deletePicture: { width: 17, height: 17 },
});
