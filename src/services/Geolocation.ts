/** Determines the location of the device and its address. */
import type { GeoPoint, LocationRecord } from '@/api/places';
import type { Position } from '@/platform/contracts';
import { deployment } from '@/platform/deployment';
import { nativeTools } from '@/platform/nativeTools';
import { positioning } from '@/platform/positioning';
import { system } from '@/platform/system';

import { API } from './endpoints';
import { Permissions } from './Permissions';
import { readPlace } from './placeNames';
import { Post } from './Post';

export interface LocationOptions {
  /** If false, no alert is shown when the permission request fails. */
  showAlert?: boolean;
  /** If true, only coordinates are returned, without an address. */
  skipReverse?: boolean;
}

/** The location that debug builds on iOS use, because the simulator doesn't provide one. */
function testPosition(): Position | null {
  const place = system.os === 'ios' && nativeTools.isDebug === 'true' && deployment.get('testPosition');
  if (!place) return null;
  const [latitude, longitude] = place.split(',').map(Number);
  return { latitude, longitude };
}

/** Returns the current location, or the user's last known location if the device can't determine it. */
async function currentPosition(): Promise<GeoPoint> {
  const place = testPosition();
  if (place) return place;
  try {
    return await positioning.current({ timeout: 10000 });
  } catch (failure) {
    const last = User.location?.geolocation;
    if (last?.latitude === undefined) throw failure;
    return last;
  }
}

export class Geolocation {
  static async getLocation(options?: LocationOptions): Promise<GeoPoint | LocationRecord> {
    await Permissions.requestLocation(options);
    return Geolocation.getGeolocation(options);
  }

  static async getGeolocation(options?: LocationOptions): Promise<GeoPoint | LocationRecord> {
    const position = await currentPosition();
    if (options?.skipReverse) return position;
    return new Promise((resolve, reject) => Geolocation.getLocationRemote(position, resolve, reject));
  }

  /** Requests the address of a pair of coordinates from the service. */
  static getLocationRemote(
    coordinates: GeoPoint,
    resolve: (place: LocationRecord) => void,
    reject: (failure: unknown) => void,
  ): void {
    const data = { lat: coordinates.latitude, lng: coordinates.longitude };
    Post.post({ url: API.reverseGeocoding, data, alertOnError: false }).then((reply) => {
      const place = readPlace(reply, coordinates);
      if (place) resolve(place);
      else reject('没有获取到地址信息');
    }, reject);
  }
}
