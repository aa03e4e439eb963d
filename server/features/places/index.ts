/** Converts positions to place names, and finds sights nearby. The data comes from built-in tables of cities. */
import { type Feature, on, Refusal, type RequestData } from '../../contracts';
import { api } from '../../endpoints';
import { degrees, whole } from '../../input';
import { cityOf, nearestCity } from './cities';
import { sightsOf } from './sights';
import { weatherIcon, weatherOf } from './weather';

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
          // The table only contains cities, so district and street stay empty.
          addressComponent: { country: '中国', province, city, district: '', adcode, street: '', street_number: '' },
          formatted_address: province === city ? city : province + city,
        },
      };
    }),

    on(api.searchPlaces, (data) => {
      const found = cityAt(data);
      return { info: { pois: found ? sightsOf(found.city) : [] } };
    }),

    on(api.weather, ({ adcode }) => {
      const city = cityOf(String(whole(adcode)));
      if (!city) throw new Refusal('没有这个地方的天气');
      return { weather: { now: weatherOf(city, new Date()) } };
    }),
  ],
  routes(app) {
    app.get<{ Querystring: { weather?: string } }>('/api/templates/weather-icons', async ({ query }, reply) =>
      reply
        // Allow other origins: pictures that were made in the app contain the URL of this icon.
        .headers({
          'Access-Control-Allow-Origin': '*',
          'Cross-Origin-Resource-Policy': 'cross-origin',
          'Cache-Control': 'public, max-age=2592000',
        })
        .type('image/png')
        .send(await weatherIcon(String(query.weather))),
    );
  },
};
