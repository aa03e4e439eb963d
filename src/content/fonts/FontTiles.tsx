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
  /** Lists only these fonts instead of the recent ones, those of the app and those of the service. */
  fonts?: FontRecord[];
  value?: FontRecord | null;
  onChoose: (font: FontRecord) => void;
  /** Shows the fonts as one horizontal row instead of a grid. */
  isScroll?: boolean;
  /** Whether there is other content to the left of the row, which then needs no padding there. */
  isBehind?: boolean;
  /** Whether the user can scroll the grid. */
  scrollEnabled?: boolean;
  /** Whether a dialogue asks the user before a font is downloaded. Otherwise the download starts immediately. */
  asksToDownload?: boolean;
}

const COLUMNS = 5;
const GAP = 12;

/** The list of fonts that the user can choose for a text. */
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
  /** The id of the font that was tapped last. If several fonts are still downloading, only this font is applied. */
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
  // Documents from other versions of the app may store the id as a string.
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
