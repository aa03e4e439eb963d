import type { GeoPoint, LocationRecord } from '@/api/places';

/** The service's response to a request for the address of coordinates. */
export interface GeocodingReply {
  location?: {
    addressComponent?: {
      country?: unknown;
      province?: unknown;
      city?: unknown;
      district?: unknown;
      adcode?: string | number;
      street?: unknown;
      street_number?: unknown;
    };
    formatted_address?: unknown;
  };
}

/** Returns an empty string for a missing part of the address, because the service sends an empty list instead. */
const asText = (value: unknown) => (typeof value === 'string' ? value : '');

function withoutBeginning(text: string, beginnings: string[]): string {
  const beginning = beginnings.find((each) => text.startsWith(each));
  return beginning ? text.slice(beginning.length) : text;
}

/** Reads the address from the service's response. Returns null if the location has no address. */
export function readPlace(reply: GeocodingReply, { longitude, latitude }: GeoPoint): LocationRecord | null {
  const component = reply.location?.addressComponent;
  const country = asText(component?.country);
  if (!component || !country) return null;

  const province = asText(component.province);
  let city = asText(component.city);
  let district = asText(component.district);
  if (!city && province.indexOf('市') > 0) {
    city = province;
  } else if (!city && province.indexOf('省') > 0) {
    city = district;
    district = '';
  }

  const place: LocationRecord = {
    country,
    province,
    city,
    district,
    longitude,
    latitude,
    adcode: component.adcode,
    street: asText(component.street) + asText(component.street_number),
  };
  const full = reply.location?.formatted_address;
  if (typeof full === 'string') {
    place.address = withoutBeginning(full, [province + city + district, city + district]);
  }
  return place;
}
