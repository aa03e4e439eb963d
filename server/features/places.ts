/** Turns a position into a place, from a table of cities. */
import { nearestCity } from '../cities';
import { type Feature, Refusal } from '../contracts';
import { extraApi } from '../endpoints';
import { degrees } from '../input';

export const places: Feature = {
  name: 'places',
  endpoints: {
    [extraApi.reverseGeocoding](data) {
      const longitude = degrees(data.lng, 180);
      const latitude = degrees(data.lat, 90);
      const found = longitude === null || latitude === null ? undefined : nearestCity({ longitude, latitude });
      if (!found) throw new Refusal('没有获取到地址信息');
      const { province, city, adcode } = found;
      return {
        location: {
          // The table knows cities, not districts and streets.
          addressComponent: { country: '中国', province, city, district: '', adcode, street: '', street_number: '' },
          formatted_address: province === city ? city : province + city,
        },
      };
    },
  },
};
