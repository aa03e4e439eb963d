import { useContext, useEffect, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, Text, View } from 'react-native';

import type { LocationRecord } from '@/api/places';
import { contrastTo } from '@/editor/controls/colorValue';
import type { KnownPlace } from '@/models/User';
import { permissionService } from '@/platform/permissionService';
import { textShadow, withRoom } from '@/platform/textShadow';
import { Geolocation } from '@/services/Geolocation';

import { HintsShown } from './StampFrame';

interface Props {
  color: string;
  /** The place to show. Absent: where the user is. */
  known?: KnownPlace;
  /** Times as large as on the screen. */
  scale?: number;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** Who says no isn't asked why: the stamp shows that it has no place. */
const locate = async () =>
  (await permissionService.request('location')) === 'granted' ? Geolocation.getGeolocation() : undefined;

/** The place that is known of the user. It is looked for once when there is none. */
function usePlace(known?: KnownPlace): KnownPlace | undefined {
  const [found, setPlace] = useState(() =>
    User.location?.city || User.location?.district ? User.location : undefined,
  );
  const place = known ?? found;
  const isKnown = place !== undefined;
  useEffect(() => {
    if (isKnown) return;
    let isHere = true;
    locate().then(
      (answer) => {
        if (!answer) return;
        const { longitude, latitude, country, city, district, address } = answer as LocationRecord;
        User.location = { geolocation: { longitude, latitude }, country, city, district, address };
        if (isHere) setPlace(User.location);
      },
      () => undefined,
    );
    return () => void (isHere = false);
  }, [isKnown]);
  return place;
}

/** Where somebody is, in one line. */
export function Location({ color, known, scale = 1, onLayout }: Props) {
  const place = usePlace(known);
  const lacking = useContext(HintsShown) ? '# 未获取到位置' : '';
  const words = place?.city
    ? [`# ${place.city}`, place.address || place.district].filter(Boolean).join(' · ')
    : lacking;
  const look = { fontSize: 12 * scale, color, ...textShadow({ color: `${contrastTo(color)}99`, radius: 2 * scale }) };
  return (
    <View style={[styles.line, { height: 28 * scale }]} onLayout={onLayout}>
      <Text allowFontScaling={false} numberOfLines={1} style={withRoom(look)}>
        {words}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ line: { flexDirection: 'row', alignItems: 'flex-start' } });
