import type { GeoPoint } from '@/api/places';

const EARTH_RADIUS = 6378.137;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** In kilometres, over the ground. */
function distanceBetween(one: GeoPoint, other: GeoPoint): number {
  const [south, north] = [radians(one.latitude), radians(other.latitude)];
  const half =
    Math.sin((south - north) / 2) ** 2 +
    Math.cos(south) * Math.cos(north) * Math.sin(radians(one.longitude - other.longitude) / 2) ** 2;
  return 2 * Math.asin(Math.sqrt(half)) * EARTH_RADIUS;
}

/** How far away something is, as people want to know it: nobody is told exactly where a neighbour lives. */
export function formatDistance(from: GeoPoint, to: GeoPoint): string {
  const distance = Number(distanceBetween(from, to).toFixed(4));
  if (distance > 50) return '同城';
  if (distance >= 1) return `${distance.toFixed(1)}km`;
  const metres = Math.floor(1000 * distance);
  return metres < 100 ? '< 100m' : `${Math.ceil(metres / 100)}00m`;
}
