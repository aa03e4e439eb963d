/*
 * Renders one slider row for each tone and reports an edit as a complete new `Tones` object. The
 * panel keeps no state: each slider's place is derived from `tones`, so a drag shows only once the
 * parent passes the changed values back. Drags and steps both end in `set`, which copies the other
 * tones unchanged.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Theme } from '@/theme/Theme';
import { SliderTrack } from '@/widgets/slider/SliderTrack';

import { ControlRow } from '../controls/ControlRow';
import { toneNames, type Tones } from './tones';

interface Props {
  tones: Tones;
  onChange: (tones: Tones) => void;
}

const titles: Tones extends Record<infer Name, number> ? Record<Name, string> : never = {
  brightness: '亮度',
  contrast: '对比度',
  saturation: '饱和度',
  warmth: '色温',
};

/** The slider snaps to 0 if it is closer than this: it is hard to hit 0 exactly with a finger. */
const CATCH = 4;

export function TonePanel({ tones, onChange }: Props) {
  return (
    <View style={styles.panel}>
      {toneNames.map((name) => {
        const value = tones[name];
        // The limits matter for `onStep`: a step up from 100 stays at 100.
        const set = (next: number) => onChange({ ...tones, [name]: Math.max(-100, Math.min(next, 100)) });
        return (
          <ControlRow key={name} subject={titles[name]} more={<Text style={styles.value}>{value}</Text>}>
            <SliderTrack
              place={(value + 100) / 200}
              label={titles[name]}
              value={String(value)}
              onMove={(place) => {
                // The track's 0 to 1 becomes -100 to 100. A place of 0.515 gives 3, which snaps to
                // 0, while 0.52 gives 4 and is kept. Steps don't snap, so they can still reach 1
                // to 3.
                const next = Math.round(place * 200 - 100);
                set(Math.abs(next) < CATCH ? 0 : next);
              }}
              onRelease={() => {}}
              onStep={(direction) => set(value + direction)}
            />
          </ControlRow>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, justifyContent: 'center' },
  value: { fontSize: 12, color: Theme.common.fontColor, fontVariant: ['tabular-nums'] },
});
