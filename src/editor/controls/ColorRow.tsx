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
  /** In percent, when the colour tells none; 100 when absent. */
  usualOpacity?: number;
  /** Taken when an opacity is set before a colour. */
  usualColor?: string;
  /** In percent; 0 when absent. */
  leastOpacity?: number;
  /** 100 when absent. */
  mostOpacity?: number;
  /** What plus and minus change it by, in whole percents. */
  opacityLeap?: number;
  /** The seven to choose at once, when they are others than usual. */
  colors?: string[];
  /** Those behind "更多", in rows that scroll sideways. */
  moreColors?: string[][];
  /** False: a bare colour, and no slider for its opacity. */
  includeOpacity?: boolean;
  /** Offers "no colour", which is null. */
  enableNone?: boolean;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

const NONE = 'none';

const defaultColors = ['#ffffff', '#000000', '#afafaf', '#ffd012', '#375bf5', '#3ee490', '#e43e84'];

/** A colour: seven to choose at once, all others behind "更多", and its opacity. */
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
  /** The empty text for none. */
  const [selectedColor, setSelectedColor] = useShownValue(plainColor(value ?? ''));
  /** Set before there was a colour: the one that is chosen takes it. */
  const [chosenOpacity, setChosenOpacity] = useState(usualOpacity);
  const opacity = opacityOf(value) ?? (plainColor(value ?? '') ? usualOpacity : chosenOpacity);

  function report(color: string, percent: number, final?: boolean) {
    const digits = includeOpacity === false ? '' : opacityDigits(percent);
    onChange?.({ [name]: color ? color + digits : null }, final);
  }

  function selectColor(color: string, final: boolean) {
    // An opacity that was set a moment ago belongs to the colour before.
    edits.flush();
    setSelectedColor(color);
    // Nobody chooses a colour to see nothing of it.
    report(color, opacity || mostOpacity, final);
  }

  // The palette lives apart from this row, which is drawn again behind it.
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
