import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';

import { withTags } from './choices';
import { Chip, ChosenTag } from './TagChip';
import { tagHistory } from './tags';
import type { PublishForm } from './usePublishForm';

export function ChosenTags({ choices: { tags }, decide }: PublishForm) {
  if (tags.length === 0) return null;
  return (
    <ChipRow>
      {tags.map((tag) => (
        <ChosenTag key={tag} tag={tag} onDelete={() => decide({ tags: tags.filter((each) => each !== tag) })} />
      ))}
    </ChipRow>
  );
}

/** Buttons to add topics, to mention users, and to add recently used tags. */
export function Suggestions({ choices: { tags }, decide, mention }: PublishForm) {
  const navigator = useNavigator();
  const [historyTags, setHistoryTags] = useState<string[]>([]);
  useEffect(() => void tagHistory.read().then(setHistoryTags), []);

  const setTags = (chosen: string[]) => decide({ tags: chosen });
  const showTags = () => navigator.push('worksPublishTags', { _parent: { setTags }, selectedTags: tags });
  return (
    <>
      <ChipRow>
        <Chip text="# 话题" onPress={showTags} />
        <Chip text="@用户" onPress={mention} />
      </ChipRow>
      {historyTags.length > 0 && (
        <ChipRow>
          {historyTags.map((tag) => (
            <Chip key={tag} isQuiet text={`#${tag}`} onPress={() => setTags(withTags(tags, [tag]))} />
          ))}
        </ChipRow>
      )}
    </>
  );
}

const ChipRow = ({ children }: { children: ReactNode }) => (
  <Strip keyboardShouldPersistTaps="handled" contentContainerStyle={styles.row}>
    {children}
  </Strip>
);

const styles = StyleSheet.create({ row: { paddingHorizontal: 15, paddingVertical: 8, gap: 12 } });
