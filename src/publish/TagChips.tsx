import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { Chip, ChosenTag } from './TagChip';

interface ChosenProps {
  tags: string[];
  onDelete: (tag: string) => void;
}

export const ChosenTags = ({ tags, onDelete }: ChosenProps) => (
  <ChipRow>
    {tags.map((tag) => (
      <ChosenTag key={tag} tag={tag} onDelete={() => onDelete(tag)} />
    ))}
  </ChipRow>
);

interface SuggestionProps {
  historyTags: string[];
  onShowTags: () => void;
  /** Absent when nobody can be mentioned. */
  onMention?: () => void;
  onAdd: (tag: string) => void;
}

/** Ways to say more of a work: topics, people, and the tags used last. */
export function Suggestions({ historyTags, onShowTags, onMention, onAdd }: SuggestionProps) {
  return (
    <>
      <ChipRow>
        <Chip text="# 话题" onPress={onShowTags} />
        {onMention && <Chip text="@用户" onPress={onMention} />}
      </ChipRow>
      {historyTags.length > 0 && (
        <ChipRow>
          {historyTags.map((tag) => (
            <Chip key={tag} isQuiet text={`#${tag}`} onPress={() => onAdd(tag)} />
          ))}
        </ChipRow>
      )}
    </>
  );
}

const ChipRow = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.row}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ row: { paddingHorizontal: 15, paddingVertical: 8, gap: 12 } });
