/*
 * Slides up a sheet of colours and reports each choice as a preview until it is confirmed or
 * cancelled. Taps in the grid or the rows and colours from RgbInput all go through setColor, which
 * remembers the colour in `tried` and calls onChange with final false. The check mark reports the
 * final colour, while the cross sends the initial colour as one more preview. Both clear `tried`
 * before the sheet slides out and the overlay closes, because a colour that is still there on
 * unmounting is reported as final.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { keyboard } from '@/platform/keyboard';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useChosenInSight } from '@/widgets/useChosenInSight';
import edit from '~assets/images/texts1.png';

import { RgbInput } from './RgbInput';
import { Swatch } from './Swatch';

interface Props {
  /** The current colour. An empty string or "none" if no colour has been chosen yet. */
  initColor: string;
  /** Rows of colours that scroll horizontally. They replace the usual colours. */
  rows?: string[][];
  /**
   * Tapping "#f83232", then "#ed4b4b", then the check mark gives ("#f83232", false), ("#ed4b4b",
   * false) and ("#ed4b4b", true).
   */
  onChange: (color: string, final: boolean) => void;
}

/**
 * Milliseconds for the way in, and again for the way out.
 */
const SLIDE = 200;

/** A sheet on top of the editor with all colours, and with a field for any other colour. */
export function ColorPalette({ initColor, rows, onChange }: Props) {
  // Takes only its first value from initColor. The prop itself stays untouched by taps, which is
  // what lets cancel go back to it.
  const [selectedColor, setSelectedColor] = useState(initColor);
  const [showInput, setShowInput] = useState(false);
  // 0 is below the screen and 1 is fully open. The initialiser function creates the value once, so
  // rendering again after a tap doesn't restart the slide.
  const [rise] = useState(() => new Animated.Value(0));
  const close = useCloseOverlay();
  /** The colour that is previewed on the picture, but neither confirmed nor cancelled. */
  const tried = useRef<string>(undefined);

  useEffect(() => {
    Animated.timing(rise, { toValue: 1, duration: SLIDE, useNativeDriver: true }).start();
  }, [rise]);

  // The back key closes the palette without a confirmation. The picture then keeps the previewed colour.
  const keepTried = useEffectEvent(() => tried.current && onChange(tried.current, true));
  // With no dependencies the cleanup runs on unmounting and not after each tap. The effect event
  // makes it call the latest onChange rather than the one from the first render.
  useEffect(() => () => void keepTried(), []);

  // Shared end of confirming and cancelling. `tried` must be cleared before the overlay closes, or
  // keepTried would report the previewed colour as final, which would undo a cancel and repeat a
  // confirmation. The overlay closes when the animation ends, so that the sheet is seen sliding
  // out.
  function hideColors() {
    tried.current = undefined;
    Animated.timing(rise, { toValue: 0, duration: SLIDE, useNativeDriver: true }).start(close);
  }

  // Also receives the colour from RgbInput, so a typed colour is a preview too and still needs the
  // check mark.
  function setColor(color: string) {
    tried.current = color;
    setSelectedColor(color);
    onChange(color, false);
  }

  function confirmColor() {
    // An empty string means that there was no colour before and none has been tapped, so the sheet
    // closes without a report.
    if (selectedColor) onChange(selectedColor, true);
    hideColors();
  }

  function cancel() {
    keyboard.dismiss();
    // Not final, since it only takes the preview back to the colour from before.
    onChange(initColor, false);
    hideColors();
  }

  // Both "no colour" values, an empty string and "none", fail this test. The footer then shows
  // "RGB" without a chip, and RgbInput starts empty.
  const isColor = selectedColor.startsWith('#');
  // On a screen 800 high, a rise of 0.25 leaves the sheet 600 below its place.
  const translateY = rise.interpolate({ inputRange: [0, 1], outputRange: [Screen.height, 0] });
  return (
    <Animated.View style={[styles.layer, { transform: [{ translateY }] }]}>
      <View style={styles.panel}>
        {rows ? (
          <Rows rows={rows} selected={selectedColor} onSelect={setColor} />
        ) : (
          <View role="radiogroup" aria-label="颜色" style={styles.grid}>
            {colors.map((color) => (
              <View key={color} style={styles.cell}>
                <Choice color={color} selected={selectedColor} onSelect={setColor} />
              </View>
            ))}
          </View>
        )}
        <View style={styles.footer}>
          <Touchable aria-label="取消" style={styles.button} onPress={cancel}>
            <Icons.Ionicons name="md-close" size={22} color={Theme.common.fontColor} />
          </Touchable>
          <Touchable aria-label="输入RGB值" style={styles.chosen} onPress={() => setShowInput(true)}>
            {isColor && <View style={[styles.chip, { backgroundColor: selectedColor }]} />}
            <Text maxScale={1} style={styles.text}>
              {isColor ? selectedColor.toUpperCase() : 'RGB'}
            </Text>
            <Image source={edit} style={styles.edit} />
          </Touchable>
          <Touchable aria-label="确定" style={styles.button} onPress={confirmColor}>
            <Icons.Ionicons name="md-checkmark" size={22} color={Theme.common.fontColor} />
          </Touchable>
        </View>
      </View>
      {showInput && (
        <RgbInput initColor={isColor ? selectedColor : ''} onConfirm={setColor} onHidden={() => setShowInput(false)} />
      )}
    </Animated.View>
  );
}

interface ChoiceProps {
  color: string;
  selected: string;
  onSelect: (color: string) => void;
}

/**
 * Colours are compared as text, so "#FFFFFF" wouldn't mark "#ffffff".
 */
const Choice = ({ color, selected, onSelect }: ChoiceProps) => (
  <Swatch
    color={color}
    selected={color === selected}
    edge={color === '#000000' ? '#fff' : undefined}
    onPress={() => onSelect(color)}
  />
);

function Rows({ rows, selected, onSelect }: Omit<ChoiceProps, 'color'> & { rows: string[][] }) {
  // indexOf gives -1 for each row without the colour, so the maximum is its column in whichever
  // row has it. Columns of -1 and 4 give 4, and -1 is left only if no row has the colour.
  const index = Math.max(...rows.map((row) => row.indexOf(selected)));
  // The distance of the chosen column from the start of the rows: column 4 is at 4 * 35 = 140.
  // Without a chosen colour there is no place to scroll to.
  const inSight = useChosenInSight(index < 0 ? undefined : index * columnWidth, true);
  return (
    <Strip {...inSight} contentContainerStyle={styles.rows}>
      <View role="radiogroup" aria-label="颜色">
        {rows.map((row, at) => (
          <View key={at} style={styles.row}>
            {row.map((color, column) => (
              <View key={column} style={styles.column}>
                <Choice color={color} selected={selected} onSelect={onSelect} />
              </View>
            ))}
          </View>
        ))}
      </View>
    </Strip>
  );
}

/**
 * Used both for the column style and for the scroll offset in Rows, which must agree. It has to
 * stay above the styles, which read it while the module loads.
 */
const columnWidth = 35;

/** The colours of the palette, in rows of eleven. */
// prettier-ignore
const colors = [
  '#ffffff', '#000000', '#f83232', '#ed4b4b', '#f78080', '#fbacac', '#f3356b', '#f64fa2', '#fc7dbc', '#ffade5', '#ea25e3',
  '#f33391', '#f43ec7', '#f9b833', '#eeb94b', '#f7d180', '#fbe0b0', '#f58232', '#f56d4d', '#fc967c', '#ffacac', '#e9235a',
  '#c8d355', '#d6bf5a', '#54d474', '#67d181', '#94e2a7', '#b8ecc5', '#5cd153', '#87d96c', '#a7e794', '#d2f0bc', '#a3c844',
  '#33f446', '#59f63d', '#37bdfc', '#4abeee', '#7ed4f6', '#abe4fa', '#34f1f3', '#4ef6cf', '#7efcdf', '#a8ffdd', '#49d875',
  '#6ed1d5', '#2cc79c', '#5b3dec', '#6f56e4', '#9989ef', '#bcb0f5', '#4255e7', '#5a88ee', '#84a9f3', '#b0d5f9', '#32b9db',
  '#81af77', '#96b580', '#78b2b1', '#84b3b2', '#aacdce', '#c9dfe0', '#79af9f', '#89bba2', '#accebc', '#c9e2d1', '#658766',
  '#a76fab', '#9976ad', '#ac736e', '#7e95b9', '#9dbcbb', '#c6b4b3', '#aa6f7d', '#b38197', '#bc9baa', '#c7b3c0', '#a16271',
];

/**
 * The layer fills its parent and holds the panel at the lower end, so moving the layer down by the
 * screen's height takes the panel out of sight.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end' },
  panel: {
    paddingTop: 12,
    paddingBottom: Screen.isIPhoneX ? 20 : 0,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: Theme.backgroundLight,
    boxShadow: '0 -4px 16px rgba(0, 0, 0, 0.4)',
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', paddingHorizontal: 10 },
  rows: { paddingHorizontal: 15 },
  row: { flexDirection: 'row' },
  column: { flexDirection: 'row', width: columnWidth, height: 36, alignItems: 'center' },
  // A little less than an eleventh of the width. Phones round sizes, and would move the last colour to the next row.
  cell: { flexDirection: 'row', width: '9%', height: 36, alignItems: 'center' },
  footer: { flexDirection: 'row', height: 50, alignItems: 'center', justifyContent: 'space-between' },
  button: { width: 60, height: 50, alignItems: 'center', justifyContent: 'center' },
  chosen: { flexDirection: 'row', height: 50, alignItems: 'center', gap: 8, paddingHorizontal: 10 },
  chip: { width: 25, height: 17, borderRadius: 3, borderWidth: 1, borderColor: '#fff' },
  text: { fontSize: 14, color: Theme.common.fontColor, fontVariant: ['tabular-nums'] },
  edit: { width: 17, height: 17 },
});
