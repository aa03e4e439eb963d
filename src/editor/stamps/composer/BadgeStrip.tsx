import { ScrollView, StyleSheet } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

import { BadgeDrawing } from '../badges/BadgeDrawing';
import { badgeNames, badgeOf, boxOf } from '../badges/catalogue';
import { newLook } from '../look';
import { StampSample } from '../StampSample';
import type { Composition } from './composition';

interface Props extends Pick<Composition, 'badges' | 'imageStyle'> {
  onChange: (badges: Composition['badges']) => void;
}

const side = 64;

/**
 * Returns the first free position for a badge at the edge of the photo. The corner that the sentence or the signature
 * covers is used last.
 */
function freeSlot({ badges, imageStyle }: Pick<Composition, 'badges' | 'imageStyle'>): number {
  const slots = imageStyle === 4 ? [0, 3, 1, 4, 2] : [0, 2, 1, 4, 3];
  const taken = Object.values(badges).map(({ slot }) => slot);
  return slots.find((slot) => !taken.includes(slot)) ?? 4;
}

/** The list of all badges. A tap adds a badge to the photo or removes it. */
export function BadgeStrip({ badges, imageStyle, onChange }: Props) {
  function toggle(name: string) {
    const { [name]: known, ...others } = badges;
    onChange(known ? others : { ...badges, [name]: { ...newLook, slot: freeSlot({ badges, imageStyle }) } });
  }
  return (
    <ScrollView contentContainerStyle={styles.badges}>
      {badgeNames.map((name) => {
        const badge = badgeOf(name)!;
        const { width, height } = boxOf(badge, {});
        const shrink = Math.min(1, (side - 8) / width, (side - 8) / height);
        const isOn = name in badges;
        return (
          <Touchable
            key={name}
            aria-label={`徽章${name}`}
            aria-pressed={isOn}
            style={[styles.tile, isOn && styles.on]}
            onPress={() => toggle(name)}
          >
            {badge.specialType === 'geolocation' ? (
              <StampSample name="Location" color="#ffffff" />
            ) : (
              <BadgeDrawing
                badge={badge}
                box={{ width: width * shrink, height: height * shrink }}
                color="#ffffff"
                day={new Date()}
              />
            )}
          </Touchable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 6, padding: 10 },
  tile: {
    width: side,
    height: side,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  on: { borderColor: Colors.goldenYellow },
});
