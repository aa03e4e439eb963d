import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { Strip } from '@/kit/Strip';
import { recentFonts } from '@/templates/recentFonts';
import { Screen } from '@/theme/Screen';
import { useChosenInSight } from '@/widgets/useChosenInSight';

import { getRemoteFonts, offeredFonts } from './fontChoices';
import { FontTile } from './FontTile';

export interface FontTilesProps {
  /** Only these, in place of the recent, built-in and server ones. */
  fonts?: FontRecord[];
  value?: FontRecord | null;
  onChoose: (font: FontRecord) => void;
  /** One strip in place of the grid. */
  isScroll?: boolean;
  /** The strip begins behind something else. */
  isBehind?: boolean;
  /** Whether the grid scrolls. */
  scrollEnabled?: boolean;
  /** A font that isn't on the phone is offered in a dialogue; otherwise it comes at once. */
  asksToDownload?: boolean;
}

const COLUMNS = 5;
const GAP = 12;

/** The fonts for a text. */
export function FontTiles({
  fonts: given,
  value,
  onChoose,
  isScroll,
  isBehind,
  scrollEnabled,
  asksToDownload,
}: FontTilesProps) {
  const isGiven = Boolean(given?.length);
  const [fonts, setFonts] = useState(() => (isGiven ? given! : offeredFonts()));
  /** Of several fonts on their way, the one tapped last is taken. */
  const wanted = useRef<FontRecord['id']>(undefined);

  useEffect(() => {
    if (!isGiven)
      void Promise.all([getRemoteFonts(), recentFonts.read()]).then(([remote]) => setFonts(offeredFonts(remote)));
  }, [isGiven]);

  function onSelectFont(font: FontRecord) {
    if (font.id !== wanted.current) return;
    onChoose(font);
    recentFonts.use(font);
  }

  const size = Math.floor((Screen.width - 90) / COLUMNS);
  // Documents of other versions may have the id as text.
  const isChosen = ({ id }: FontRecord) => String(id) === String(value?.id);
  const chosen = fonts.findIndex(isChosen);
  const before = isScroll ? chosen : Math.floor(chosen / COLUMNS);
  const inSight = useChosenInSight(chosen < 0 ? undefined : before * (size + GAP), isScroll === true);
  const tiles = fonts.map((font) => (
    <FontTile
      key={font.id}
      item={font}
      selected={isChosen(font)}
      size={size}
      asksToDownload={asksToDownload}
      onPress={() => (wanted.current = font.id)}
      onSelectFont={onSelectFont}
    />
  ));
  if (!isScroll) {
    return (
      <ScrollView {...inSight} scrollEnabled={scrollEnabled} contentContainerStyle={styles.grid}>
        {tiles}
      </ScrollView>
    );
  }
  return (
    <Strip {...inSight} contentContainerStyle={[styles.strip, !isBehind && styles.wholeStrip]}>
      {tiles}
    </Strip>
  );
}

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingRight: 15 },
  wholeStrip: { paddingLeft: 15 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, paddingHorizontal: 21, paddingBottom: 20 },
});
