import { useLayoutEffect, useRef, useState } from 'react';
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Siblings } from '@/services/Siblings';
import none from '~assets/images/pe_toolbar_none.png';

import { useEdits } from '../workbench/bench';
import { ColorPalette } from './ColorPalette';
import { opacityDigits, opacityOf, plainColor } from './colorValue';
import { type ControlProps, ControlRow, useShownValue } from './ControlRow';
import { MoreButton } from './MoreButton';
import { Swatch } from './Swatch';
import { ValueSlider } from './ValueSlider';

interface Props extends ControlProps<string | null> {
  /** The opacity in percent for colours that contain none. 100 by default. */
  usualOpacity?: number;
  /** The colour that is used if the user sets an opacity before a colour. */
  usualColor?: string;
  /** The minimum opacity in percent. 0 by default. */
  leastOpacity?: number;
  /** The maximum opacity in percent. 100 by default. */
  mostOpacity?: number;
  /** By how many percent the plus and minus buttons change the opacity. A whole number. */
  opacityLeap?: number;
  /** The seven colours in the row, if they differ from the default. */
  colors?: string[];
  /** The colours behind "更多", in rows that scroll horizontally. */
  moreColors?: string[][];
  /** Whether colours include an opacity, which has its own slider. True by default. */
  includeOpacity?: boolean;
  /** Offers "no colour", which is reported as null. */
  enableNone?: boolean;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

const NONE = 'none';

const defaultColors = ['#ffffff', '#000000', '#afafaf', '#ffd012', '#375bf5', '#3ee490', '#e43e84'];

/** Chooses a colour and its opacity. The row shows seven colours; all others are behind "更多". */
export function ColorRow({
  name,
  subject,
  value,
  usualColor = '',
  mostOpacity = 100,
  usualOpacity = mostOpacity,
  leastOpacity,
  opacityLeap,
  colors: offered = defaultColors,
  moreColors,
  includeOpacity,
  enableNone,
  subjectStyle,
  moreStyle,
  onChange,
}: Props) {
  const edits = useEdits();
  /** The colour that is marked as chosen, or an empty string for "no colour". */
  const [selectedColor, setSelectedColor] = useShownValue(plainColor(value ?? ''));
  /** The opacity that the user has set before choosing a colour. The next chosen colour gets it. */
  const [chosenOpacity, setChosenOpacity] = useState(usualOpacity);
  const opacity = opacityOf(value) ?? (plainColor(value ?? '') ? usualOpacity : chosenOpacity);

  function report(color: string, percent: number, final?: boolean) {
    const digits = includeOpacity === false ? '' : opacityDigits(percent);
    onChange?.({ [name]: color ? color + digits : null }, final);
  }

  function selectColor(color: string, final: boolean) {
    // A pending change of the opacity belongs to the previous colour.
    edits.flush();
    setSelectedColor(color);
    // If the opacity is 0, a newly chosen colour would be invisible, so it gets the maximum opacity.
    report(color, opacity || mostOpacity, final);
  }

  // The palette is rendered outside of this row, so it calls the latest version of the function through a ref.
  const latest = useRef(selectColor);
  useLayoutEffect(() => void (latest.current = selectColor));

  function showMoreColors() {
    const select = (color: string, final: boolean) => latest.current(color, final);
    Siblings.show(<ColorPalette initColor={selectedColor} rows={moreColors} onChange={select} />, {
      backgroundColor: 'transparent',
    });
  }

  const colors = enableNone ? [NONE, ...offered.slice(0, -1)] : offered;
  const isOther = selectedColor !== '' && !colors.includes(selectedColor);
  return (
    <View>
      <ControlRow
        subject={subject}
        subjectStyle={subjectStyle}
        moreStyle={moreStyle}
        more={
          <MoreButton
            title="更多"
            label={`更多${subject ?? '颜色'}`}
            color={isOther ? selectedColor : undefined}
            onPress={showMoreColors}
          />
        }
      >
        <View role="radiogroup" aria-label={subject} style={styles.colors}>
          {colors.map((color) => (
            <Swatch
              key={color}
              color={color}
              selected={color === (selectedColor || NONE)}
              label={color === NONE ? '无' : undefined}
              edge={color === '#000000' ? '#fff' : undefined}
              onPress={() => selectColor(color === NONE ? '' : color, true)}
            >
              {color === NONE ? <Image source={none} tintColor="#767676" style={styles.none} /> : undefined}
            </Swatch>
          ))}
        </View>
      </ControlRow>
      {includeOpacity !== false && (
        <ValueSlider
          name="opacity"
          subject="不透明度"
          minValue={leastOpacity}
          maxValue={mostOpacity}
          step={opacityLeap && 1}
          leap={opacityLeap}
          value={opacity}
          subjectStyle={subjectStyle}
          moreStyle={moreStyle}
          onChange={({ opacity: percent }, final) => {
            const color = selectedColor || usualColor;
            if (color) report(color, percent, final);
            else if (final) setChosenOpacity(percent);
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  colors: { flex: 1, flexDirection: 'row' },
  none: { width: 20, height: 20 },
});
