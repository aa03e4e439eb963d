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
  /** The place to show. By default the user's current location. */
  known?: KnownPlace;
  /** The factor by which the stamp is enlarged, because the picture is rendered larger than it is shown. */
  scale?: number;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** If the user doesn't grant the permission, there is no alert: the stamp shows that the location is missing. */
const locate = async () =>
  (await permissionService.request('location')) === 'granted' ? Geolocation.getGeolocation() : undefined;

/**
 * Returns the given place, or the last known location of the user. Requests the current location once if neither
 * exists.
 */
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

/** The user's location in one line of text. */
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
