/*
 * Shows a horizontal strip with a tile for no preset, followed by a tile for each preset with a
 * sample letter in its look. The style decides which tile is marked and where the strip scrolls
 * to. A press only reports the chosen look through `onSelect`; the mark moves when the changed
 * style comes back as a prop.
 */
import { memo } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Touchable } from '@/kit/Touchable';
import { ArtTextDrawing } from '@/templates/artText/ArtTextRenderer';
import { Colors } from '@/theme/Colors';
import { useChosenInSight } from '@/widgets/useChosenInSight';
import none from '~assets/images/pe_toolbar_none.png';

import type { FieldEdits } from '../../../workbench/useComponentEdits';
import { type ArtTextPreset, isPlain, presetChange, presets } from './artTextLooks';
import type { ArtTextRecord, ArtTextStyle } from './record';

interface Props {
  style: ArtTextStyle;
  /** Called with the style values of the text and of its box, or with undefined when the user removes the preset. */
  onSelect: (look?: FieldEdits<ArtTextRecord>) => void;
}

/** The style presets for a text, each shown on a sample letter. */
export function ArtTextPresets({ style, onSelect }: Props) {
  const { index: chosen } = style;
  // Decided by `isPlain` and not by a missing index. While this tile is marked, pressing it does
  // nothing, so no needless removal is reported.
  const hasNone = isPlain(style);
  // Is -1 if the style has no index or one that isn't among the presets. The strip then gets no
  // place to scroll to.
  const chosenAt = presets.findIndex(({ index }) => index === chosen);
  // The added 1 accounts for the tile for no preset at the start. The third preset, at 2, is 3 ×
  // (44 + 8) = 156 from the first tile.
  const inSight = useChosenInSight(chosenAt < 0 ? undefined : (chosenAt + 1) * (SIDE + GAP), true);

  return (
    <Strip {...inSight} contentContainerStyle={styles.strip}>
      <Touchable
        role="radio"
        aria-label="无样式"
        aria-checked={hasNone}
        style={[styles.tile, hasNone && styles.selected]}
        onPress={() => !hasNone && onSelect()}
      >
        <Image source={none} tintColor="#747474" style={styles.none} />
      </Touchable>
      {presets.map((preset, at) => (
        <Touchable
          key={preset.index}
          role="radio"
          aria-label={`样式${at + 1}`}
          aria-checked={preset.index === chosen}
          style={[styles.tile, preset.index === chosen && styles.selected]}
          onPress={() => onSelect(presetChange(preset))}
        >
          <Sample preset={preset} />
        </Touchable>
      ))}
    </Strip>
  );
}

/**
 * Small enough to leave a margin in the label, which is 32 wide and high.
 */
const letterSize = 22;

/** Memoised, so that the samples don't render again while the user types. */
const Sample = memo(function Sample({ preset: { backgroundColor, overlayColor, ...look } }: { preset: ArtTextPreset }) {
  // All samples with an overlay use the same offset to the right and down, in place of the
  // preset's own.
  const offset = overlayColor ? 9 : 0;
  // The label shows the preset's background around the letter. `bold` comes after the spread look,
  // so it replaces a value from the preset. Half the label's width with a middle anchor centres
  // the letter horizontally.
  return (
    <View style={[styles.label, { backgroundColor }]}>
      <ArtTextDrawing
        lines={['T']}
        look={{ ...look, overlayColor, overlayOffset: { x: offset, y: offset }, bold: 6 }}
        fontFamily="Heiti SC"
        fontSize={letterSize}
        lineHeight={1}
        box={{
          width: styles.label.width,
          height: styles.label.height,
          x: styles.label.width / 2,
          y: 23,
          anchor: 'middle',
        }}
      />
    </View>
  );
});

/**
 * Used both for the styles and for the scroll position, so that the two agree when a tile's size
 * changes.
 */
const [SIDE, GAP] = [44, 8];

/**
 * Every tile has a border, transparent unless selected, so marking a tile changes its colour
 * without moving its content.
 */
const styles = StyleSheet.create({
  strip: { gap: GAP, paddingHorizontal: 15, paddingVertical: 8 },
  tile: {
    width: SIDE,
    height: SIDE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 6,
    backgroundColor: '#3a3b3f',
  },
  selected: { borderColor: Colors.goldenYellow },
  none: { width: 20, height: 20 },
  label: { width: 32, height: 32, borderRadius: 4 },
});
