/*
 * Offers a row of preset shadows and, on request, sliders for the same three values. The
 * component's `shadowStyle` is the only source of what is shown: which preset is marked is worked
 * out from it on each render, not stored. Presets and sliders both report through `onChange`, so a
 * change comes back as a new `component`, which updates the mark and the sliders together.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Kept } from '@/kit/Kept';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import none from '~assets/images/pe_toolbar_none.png';
import shadow1 from '~assets/images/pe_toolbar_shadow_1.png';
import shadow2 from '~assets/images/pe_toolbar_shadow_2.png';
import shadow3 from '~assets/images/pe_toolbar_shadow_3.png';
import shadow4 from '~assets/images/pe_toolbar_shadow_4.png';
import shadow5 from '~assets/images/pe_toolbar_shadow_5.png';

import type { ComponentRecord, EditCallback } from '../component';
import { useEdits } from '../workbench/bench';
import { ControlRow } from './ControlRow';
import { MoreButton } from './MoreButton';
import { ValueSlider } from './ValueSlider';

interface Props {
  component: ComponentRecord;
  onChange?: EditCallback;
}

/**
 * The part of `shadowStyle` that this panel edits. A positive X offset moves the shadow to the
 * right, a positive Y offset moves it down.
 */
interface Shadow {
  shadowRadius: number;
  shadowOffsetX: number;
  shadowOffsetY: number;
}

interface Preset {
  /** The name of the preset, or an empty string for "no shadow". */
  name: string;
  /**
   * Read by screen readers only, as the tiles show just a picture.
   */
  label: string;
  picture: ImageSourcePropType;
  shadow: Shadow;
}

/**
 * Takes the radius first, then X and Y: `shadow(6, -3, 3)` is a shadow to the lower left.
 */
const shadow = (shadowRadius: number, shadowOffsetX: number, shadowOffsetY: number) => ({
  shadowRadius,
  shadowOffsetX,
  shadowOffsetY,
});

/** The lengths are in the units of a component's `shadowStyle`. */
const presets: Preset[] = [
  { name: '', label: '无阴影', picture: none, shadow: shadow(0, 0, 0) },
  { name: '1', label: '右下阴影', picture: shadow1, shadow: shadow(6, 3, 3) },
  { name: '2', label: '左下阴影', picture: shadow2, shadow: shadow(6, -3, 3) },
  { name: '3', label: '右上阴影', picture: shadow3, shadow: shadow(6, 3, -3) },
  { name: '4', label: '左上阴影', picture: shadow4, shadow: shadow(6, -3, -3) },
  { name: '5', label: '四周阴影', picture: shadow5, shadow: shadow(10, 0, 0) },
];

/** Chooses one of several predefined shadows. "高级" shows sliders for their values. */
export function ShadowPresetPanel({ component, onChange }: Props) {
  const edits = useEdits();
  const [showAdvance, setShowAdvance] = useState(false);
  // Values absent from `shadowStyle` count as 0, so a component without a shadow style matches the
  // first preset and the sliders still get numbers.
  const shown: Shadow = { ...shadow(0, 0, 0), ...component.shadowStyle };
  // A preset is marked only if all three values are exactly equal. After a slider changes 6, 3, 3
  // to 7, 3, 3, no preset is marked. Other properties of `shadowStyle` are ignored.
  const isShown = ({ shadow: preset }: Preset) =>
    Object.entries(preset).every(([name, value]) => value === shown[name as keyof Shadow]);

  function selectShadow(preset: Preset) {
    // Pending changes of the sliders must be applied before the preset, or they would overwrite it.
    edits.flush();
    // A copy is passed on, so that a receiver that changes the object can't alter the shared
    // preset. "No shadow" is reported as three zeros, which overwrite the old values; an empty
    // change would leave them as they are.
    onChange?.({ ...preset.shadow }, true);
  }

  return (
    <View>
      <ControlRow
        subject="阴影样式"
        style={styles.row}
        more={<MoreButton title="高级" onPress={() => setShowAdvance(!showAdvance)} />}
      >
        {presets.map((preset) => (
          <Touchable
            key={preset.name}
            role="radio"
            aria-label={preset.label}
            aria-checked={isShown(preset)}
            style={[styles.preset, isShown(preset) && styles.chosen]}
            onPress={() => selectShadow(preset)}
          >
            {preset.name ? (
              <Image source={preset.picture} style={styles.picture} />
            ) : (
              <Image source={preset.picture} tintColor="#747474" style={styles.none} />
            )}
          </Touchable>
        ))}
      </ControlRow>
      {/* The sliders are mounted from the start, but hidden until the user presses "高级". */}
      <Kept isShown={showAdvance}>
        <ValueSlider
          name="shadowRadius"
          subject="阴影半径"
          maxValue={40}
          value={shown.shadowRadius}
          onChange={onChange}
        />
        <ValueSlider
          name="shadowOffsetX"
          subject="阴影位移(X)"
          minValue={-50}
          maxValue={50}
          value={shown.shadowOffsetX}
          onChange={onChange}
        />
        <ValueSlider
          name="shadowOffsetY"
          subject="阴影位移(Y)"
          minValue={-50}
          maxValue={50}
          value={shown.shadowOffsetY}
          onChange={onChange}
        />
      </Kept>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginTop: 6 },
  preset: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  chosen: { borderWidth: 1, borderRadius: 6, borderColor: Colors.goldenYellow },
  picture: { width: '84%', maxWidth: 32, aspectRatio: 1 },
  none: { width: 20, height: 20 },
});
