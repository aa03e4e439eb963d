import { type ReactElement, useState } from 'react';
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { useWorks } from '@/models/useRecords';
import { Navigator } from '@/services/navigation/Navigator';
import { shortCount } from '@/widgets/countText';

/** The labels for the field `original` of a work, which says what its author created: text, pictures or both. */
export const originals: Record<number, string> = { 1: '图文原创', 2: '图片原创', 3: '文字原创', 4: '图文转载' };

/** Returns the city and address where a work was made, as a short string. */
export const placeText = ({ city, address }: Pick<WorksRecord, 'city' | 'address'>) =>
  city && address ? `${city.replace(/市$/, '')}·${address}` : undefined;

/** Opens the search results for a tag. */
export const showTag = (tag: string) => new Navigator().push('worksSearch', { tags: `#${tag}#`, mode: 'search' });

interface Props {
  worksId: number;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** Shows how often a public work has been viewed. */
export function ViewsText({ worksId, containerStyle, textStyle }: Props) {
  const works = useWorks(worksId);
  return (
    <View style={containerStyle}>
      {works?.public && <Text style={textStyle}>{shortCount(works.views ?? 0)}次阅读</Text>}
    </View>
  );
}

interface PrivateProps extends Props {
  icon?: ReactElement;
  textOnly?: boolean;
}

/** Shows the label 私密 if a work is private. */
export function PrivateMark({ worksId, icon, textOnly, containerStyle, textStyle }: PrivateProps) {
  const works = useWorks(worksId);
  if (works?.public) return <View style={containerStyle} />;
  return (
    <View style={containerStyle}>
      {!textOnly && icon}
      <Text style={textStyle}>私密</Text>
    </View>
  );
}

interface DistanceProps {
  /** The viewer's position, from which the distance is measured. */
  currentLocation: GeoPoint;
  item: GeoPoint;
  textStyle?: StyleProp<TextStyle>;
}

/**
 * Shows the distance between the viewer and the place where a work was made. The distance isn't updated when the viewer
 * moves.
 */
export function DistanceText({ currentLocation, item, textStyle }: DistanceProps) {
  const [distance] = useState(() => formatDistance(currentLocation, item));
  return <Text style={textStyle}>{distance}</Text>;
}

const EARTH_RADIUS = 6378.137;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Returns the distance between two points on the earth's surface, in kilometres. */
function distanceBetween(one: GeoPoint, other: GeoPoint): number {
  const [south, north] = [radians(one.latitude), radians(other.latitude)];
  const half =
    Math.sin((south - north) / 2) ** 2 +
    Math.cos(south) * Math.cos(north) * Math.sin(radians(one.longitude - other.longitude) / 2) ** 2;
  return 2 * Math.asin(Math.sqrt(half)) * EARTH_RADIUS;
}

/**
 * Returns the distance between two points as text. It is rounded, so that nobody learns exactly where another user
 * lives.
 */
export function formatDistance(from: GeoPoint, to: GeoPoint): string {
  const distance = Number(distanceBetween(from, to).toFixed(4));
  if (distance > 50) return '同城';
  if (distance >= 1) return `${distance.toFixed(1)}km`;
  const metres = Math.floor(1000 * distance);
  return metres < 100 ? '< 100m' : `${Math.ceil(metres / 100)}00m`;
}
