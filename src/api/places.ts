/** Endpoints for places, addresses and the weather. */
import { at, type Bases } from './endpoint';

export interface GeoPoint {
  longitude: number;
  latitude: number;
}

/** The position of the device, with its address. */
export interface LocationRecord extends GeoPoint {
  country: string;
  province: string;
  city: string;
  district: string;
  adcode?: string | number;
  street?: string;
  address?: string;
}

export const placesEndpoints = ({ msHost }: Bases) => ({
  reverseGeocoding: at<
    { lat: number; lng: number },
    {
      location: { addressComponent: Record<string, any>; formatted_address: string };
    }
  >(`${msHost}map/geocoding/reverse`),
  weather: at<{ adcode: string | number }, { weather: { now: { temp: string; text: string } } }>(
    `${msHost}map/weather`,
  ),
  searchPlaces: at<{ lat: number; lng: number }, { info?: { pois?: { name: string; addr: string }[] } }>(
    `${msHost}map/search`,
  ),
});
