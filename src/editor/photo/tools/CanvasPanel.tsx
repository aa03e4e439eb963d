/*
 * Draws a sheet with two segments that edit the page through the canvas: one sets the mask layer,
 * the other the size of the canvas. The current choice isn't kept here but read from `page`, so a
 * tile is marked only once the document has changed. The list of shapes is local state and is
 * requested when the sheet opens, whereas the proportions are computed from the page on each
 * render. The height `rise` has to reach both `useToolSheet` and `coveredBelow`, which is why it
 * is a constant.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { Kept } from '@/kit/Kept';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { copyOf } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import none from '~assets/images/pe_toolbar_none.png';

import type { MaskLayer } from '../../component';
import { ColorRow } from '../../controls/ColorRow';
import { SegmentTabs } from '../../controls/SegmentTabs';
import { EditorSheet } from '../../workbench/EditorSheet';
import { firstSize } from '../document/documentEdits';
import { type RatioPreset, ratioPresets } from './canvasRatios';
import type { SheetProps } from './tool';
import { coveredBelow, useToolSheet } from './useToolSheet';

/** The distance by which the panel slides up when it opens, in points. See `useToolSheet`. */
const rise = 410;

/**
 * The values are compared with `activeSegment`, which starts at 0.
 */
const segments = [
  { value: 0, label: '形状' },
  { value: 1, label: '比例' },
];

/** The tool 构图: covers the photo with a mask and changes the proportions of the canvas. */
export function CanvasPanel(props: SheetProps) {
  const { page, canvas } = props;
  const [activeSegment, setActiveSegment] = useState(0);
  const [masks, setMasks] = useState<MaskLayer[]>([]);
  const { maskLayer } = page;
  // The proportions are computed from this size and not directly from `page.width` and
  // `page.height`, which change with each choice.
  const first = firstSize(page);
  /** The colour of the mask, which stays the same when the user chooses another shape. */
  const tint = maskLayer?.color ?? '#FFFFFF';
  // Callers pass a whole layer, so each of them has to carry over what should survive: the colour
  // row spreads the current layer, and the tiles add `tint`. The colour row passes `final` as
  // false until its value is settled; the tiles leave it out.
  const setMask = (mask: MaskLayer, final?: boolean) => canvas().setMaskLayer({ maskLayer: mask }, final);

  // A list that has been loaded isn't requested again. A failure or an empty answer leaves `masks`
  // empty, and then the tile for no shape is hidden as well.
  const { sheet, hide } = useToolSheet(props, rise, () => {
    // `post` shows errors to the user. The request is repeated when the panel opens again.
    if (masks.length === 0)
      post({ url: API.templates.shapes }).then(
        ({ list = [] }) => setMasks(list),
        () => undefined,
      );
  });

  // Shapes are compared by `parameter`, not by id. A layer that has only a colour therefore marks
  // the tile for no shape, which itself sets just such a layer. A proportion is marked only if
  // both its id and its height match the page; a page without a `canvasId` counts as id 1.
  return (
    <EditorSheet
      ref={sheet}
      showHeader
      // The only text field is in the colour palette, which is an overlay above the sheets, so the sheet doesn't have
      // to make space for the keyboard.
      skipKeyboardEvent
      rightIcon="md-checkmark"
      onHide={hide}
      headerMain={<SegmentTabs segments={segments} active={activeSegment} onSelect={setActiveSegment} />}
    >
      <Kept isShown={activeSegment === 0} style={styles.segment}>
        <ColorRow
          name="color"
          subject="颜色"
          includeOpacity={false}
          value={maskLayer?.color}
          onChange={({ color }, final = false) => setMask({ ...maskLayer, color: color ?? undefined }, final)}
        />
        <ScrollView contentContainerStyle={styles.grid}>
          {masks.length > 0 && <NoMask isActive={!maskLayer?.parameter} onPress={() => setMask({ color: tint })} />}
          {masks.map((mask) => (
            <MaskTile
              key={mask.id}
              mask={mask}
              isActive={mask.parameter === maskLayer?.parameter}
              onPress={() => setMask({ ...mask, color: tint })}
            />
          ))}
        </ScrollView>
      </Kept>
      <Kept isShown={activeSegment === 1} style={[styles.segment, styles.grid]}>
        {ratioPresets(first.width, first.height).map((preset) => (
          <RatioTile
            key={preset.id}
            preset={preset}
            isActive={(page.canvasId ?? 1) === preset.id && page.height === preset.height}
            onPress={() => {
              // The preset's `id` is stored under the name `canvasId`, together with the size. On
              // a page of 300 by 200, for example, 1:1 stores id 2 and 200 by 200.
              const { id: canvasId, width, height } = preset;
              canvas().onCanvasChange({ canvasId, width, height }, true);
            }}
          />
        ))}
      </Kept>
    </EditorSheet>
  );
}

interface MaskProps {
  isActive: boolean;
  onPress: () => void;
}

function NoMask({ isActive, onPress }: MaskProps) {
  return (
    <Touchable
      role="radio"
      aria-label="无形状"
      aria-checked={isActive}
      style={[styles.tile, isActive && styles.activeFrame]}
      onPress={onPress}
    >
      <Image source={none} tintColor="#767676" style={styles.none} />
    </Touchable>
  );
}

/**
 * One shape from the service. Like `NoMask`, it only reports the press; the panel builds the
 * layer.
 */
function MaskTile({ mask, isActive, onPress }: MaskProps & { mask: MaskLayer }) {
  // The tile shows a copy made for 180 by 180, while the layer that is put on the page keeps the
  // full `parameter`. A mask without a `parameter` has no address to convert.
  const uri = mask.parameter && copyOf(mask.parameter, { width: 180, height: 180 });
  return (
    <Touchable
      role="radio"
      aria-label={`形状${mask.id}`}
      aria-checked={isActive}
      style={[styles.tile, isActive && styles.activeFrame]}
      onPress={onPress}
    >
      <RetriedImage source={{ uri }} resizeMode="contain" style={styles.mask} />
    </Touchable>
  );
}

/**
 * Draws the outline of a proportion, as large as fits into both the frame's height and the tile's
 * width. On a screen 390 points wide, `tile` is 62 and `frameHeight` is 27. A preset of 300 by 200
 * gets the scale 27 / 200 = 0.135, so its frame is 40 by 27. For 600 by 100 the width is the
 * limit, and the frame is about 62 by 10.
 */
function RatioTile({ preset, isActive, onPress }: { preset: RatioPreset; isActive: boolean; onPress: () => void }) {
  // The frame of a panorama is scaled down to the width of its tile.
  const scale = Math.min(frameHeight / preset.height, tile / preset.width);
  // Only the width is rounded, and downwards, so that it doesn't exceed the tile.
  const frame = { width: Math.floor(scale * preset.width), height: scale * preset.height };
  return (
    <Touchable role="radio" aria-checked={isActive} style={styles.ratio} onPress={onPress}>
      <View style={styles.framePlace}>
        <View style={[styles.frame, frame, isActive && styles.activeFrame]} />
      </View>
      <Text maxScale={1} style={[styles.label, isActive && styles.activeLabel]}>
        {preset.label}
      </Text>
    </Touchable>
  );
}

const gap = 12;
/**
 * Five tiles in a row, with four gaps between them and the grid's padding of 15 on either side.
 * Rounding down matters, because a row that is even slightly too wide would wrap its last tile.
 * With 390 points, (390 - 30 - 48) / 5 = 62.4 becomes 62.
 */
const tile = Math.floor((Screen.width - 30 - 4 * gap) / 5);
/**
 * Each frame is centred in a place of this height, so the labels line up however flat a frame is.
 */
const frameHeight = tile - 35;

const styles = StyleSheet.create({
  segment: { flex: 1, marginBottom: coveredBelow(rise) },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: 15, paddingVertical: 8 },
  tile: {
    width: tile,
    height: tile,
    borderRadius: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2b2c31',
  },
  none: { width: 24, height: 24 },
  mask: { width: tile - 14, height: tile - 14 },
  ratio: { width: tile, alignItems: 'center', paddingVertical: 8 },
  framePlace: { height: frameHeight, justifyContent: 'center' },
  frame: { borderWidth: 1, borderColor: Theme.common.fontColor },
  activeFrame: { borderWidth: 2, borderColor: Colors.goldenYellow },
  label: { marginTop: 8, fontSize: 11, color: Theme.common.fontColor },
  activeLabel: { color: Colors.goldenYellow },
});
