import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import type { FontRecord } from '@/api/elements';
import { Screen } from '@/theme/Screen';
import { recentFonts } from '@/templates/recentFonts';

import type { EditCallback } from '../component';
import { ControlRow } from './ControlRow';
import { getRemoteFonts, offeredFonts } from './editorFonts';
import { FontItem } from './FontItem';
import { useChosenInSight } from './useChosenInSight';

interface Props {
  /** Only these, in place of the recent, built-in and server ones. */
  fonts?: FontRecord[];
  value?: FontRecord | null;
  /** Gets `{ font }`, always final. */
  onChange?: EditCallback;
  showSubject?: boolean;
  subject?: string;
  /** One strip in place of the grid. */
  isScroll?: boolean;
  /** Whether the grid scrolls. */
  scrollEnabled?: boolean;
}

const COLUMNS = 5;
const GAP = 12;

/** The fonts for a text. */
export function FontList({ fonts: given, value, onChange, showSubject, subject, isScroll, scrollEnabled }: Props) {
  const isGiven = Boolean(given?.length);
  const [fonts, setFonts] = useState(() => (isGiven ? given! : offeredFonts()));
  /** Of several fonts on their way, the one tapped last is taken. */
  const wanted = useRef<FontRecord['id']>(undefined);

  useEffect(() => {
    if (!isGiven) getRemoteFonts().then((remote) => setFonts(offeredFonts(remote)));
  }, [isGiven]);

  function onSelectFont(font: FontRecord) {
    if (font.id !== wanted.current) return;
    onChange?.({ font }, true);
    recentFonts.use(font);
  }

  const size = (Screen.width - 90) / COLUMNS;
  const chosen = fonts.findIndex(({ id }) => id === value?.id);
  const before = isScroll ? chosen : Math.floor(chosen / COLUMNS);
  const inSight = useChosenInSight(chosen < 0 ? undefined : before * (size + GAP), isScroll === true);
  const tiles = fonts.map((font) => (
    <FontItem
      key={font.id}
      item={font}
      selected={font.id === value?.id}
      size={size}
      onPress={() => (wanted.current = font.id)}
      onSelectFont={onSelectFont}
    />
  ));
  const list = isScroll ? (
    <ScrollView
      {...inSight}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, !showSubject && styles.wholeStrip]}
    >
      {tiles}
    </ScrollView>
  ) : (
    <ScrollView {...inSight} scrollEnabled={scrollEnabled} contentContainerStyle={styles.grid}>
      {tiles}
    </ScrollView>
  );
  if (!showSubject) return list;
  return (
    <ControlRow subject={subject} style={styles.row} moreStyle={styles.noMore}>
      {list}
    </ControlRow>
  );
}

const styles = StyleSheet.create({
  row: { paddingRight: 0 },
  noMore: { display: 'none' },
  strip: { gap: GAP, paddingRight: 15 },
  wholeStrip: { paddingLeft: 15 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, paddingHorizontal: 21, paddingBottom: 20 },
});
