/** Turns a position into a place and finds places around it, from tables of cities. */
import { type Feature, on, Refusal, type RequestData } from '../../contracts';
import { api } from '../../endpoints';
import { degrees } from '../../input';
import { nearestCity } from './cities';
import { sightsOf } from './sights';

function cityAt({ lng, lat }: RequestData) {
  const [longitude, latitude] = [degrees(lng, 180), degrees(lat, 90)];
  return longitude === null || latitude === null ? undefined : nearestCity({ longitude, latitude });
}

export const places: Feature = {
  name: 'places',
  endpoints: [
    on(api.reverseGeocoding, (data) => {
      const found = cityAt(data);
      if (!found) throw new Refusal('没有获取到地址信息');
      const { province, city, adcode } = found;
      return {
        location: {
          // The table knows cities, not districts and streets.
          addressComponent: { country: '中国', province, city, district: '', adcode, street: '', street_number: '' },
          formatted_address: province === city ? city : province + city,
        },
      };
    }),

    on(api.searchPlaces, (data) => {
      const found = cityAt(data);
      return { info: { pois: found ? sightsOf(found.city) : [] } };
    }),
  ],
};
