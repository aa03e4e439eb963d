import { useEffect, useEffectEvent } from 'react';

import type { ComponentDefinition } from '@/api/catalogue';
import type { LocationRecord } from '@/api/places';
import { ask } from '@/models/ask';
import { permissionService } from '@/platform/permissionService';
import { pictureShades } from '@/platform/pictureShades';
import { API } from '@/services/endpoints';
import { Geolocation } from '@/services/Geolocation';
import { pictureAddress } from '@/templates/pictures';

import { nextAlmanacLine } from '../../stamps/almanac';
import { useSignature } from '../../stamps/useSignature';
import { useStateOf } from '../../workbench/bench';
import type { MarkupDocument, PlacedComponent } from '../document';
import type { MarkupBench } from '../MarkupBench';
import type { Moment } from '../moment';

/** Returns the user's last known place and weather. */
function lastKnown(): Pick<Moment, 'place' | 'weather'> {
  const { location, weather } = User;
  const { geolocation, ...place } = location ?? {};
  return {
    ...((place.city || place.district) && { place: { ...place, ...geolocation } }),
    ...(isWeather(weather) && { weather }),
  };
}

const isWeather = (weather: unknown): weather is NonNullable<Moment['weather']> =>
  typeof weather === 'object' && weather !== null && 'temperature' in weather;

async function weatherAt({ adcode }: LocationRecord): Promise<Moment['weather']> {
  if (!adcode) return undefined;
  const { weather } = await ask(API.weather, { adcode });
  return { temperature: weather.now.temp, weather: weather.now.text };
}

export const firstMoment = (): Moment => ({ date: new Date(), ...lastKnown() });

const ofPlace = ['city', 'city2', 'district', 'location', 'latitude', 'temperature', 'weather'];
/** Finds the names of place and weather values in placeholders, functions and conditions. */
const namesPlace = new RegExp(`(\\{[^{}]*|if="[^"]*)\\b(${ofPlace.join('|')})\\b`);

/** Whether a component shows the place or the weather, in its data entries, defaults or markup. */
const namesIt = ({ data = {}, html = '' }: ComponentDefinition): boolean =>
  ofPlace.some((name) => data[name]) ||
  [html, ...Object.values(data).map((field) => field.default)].some(
    (text) => typeof text === 'string' && namesPlace.test(text),
  );

/**
 * Caches for each definition whether it shows the place or the weather. Definitions never change while the user edits a
 * document.
 */
const known = new WeakMap<ComponentDefinition, boolean>();

function tellsPlace({ definition }: PlacedComponent): boolean {
  if (!known.has(definition)) known.set(definition, namesIt(definition));
  return known.get(definition)!;
}

/** Updates the open document when place, weather, almanac entry and signature become known. */
export function useMoment(bench: MarkupBench) {
  const isTold = useStateOf(bench, ({ document }) =>
    Object.values((document as MarkupDocument).components).some(tellsPlace),
  );
  const signature = useSignature();
  useEffect(() => void (signature && bench.setMoment({ signature })), [bench, signature]);

  async function locate() {
    // The app requests the location permission only if the page shows the place, and accepts a refusal without further
    // questions.
    const permission = isTold ? permissionService.request('location') : permissionService.check('location');
    if ((await permission) !== 'granted') return;
    const place = (await Geolocation.getGeolocation()) as LocationRecord;
    const { longitude, latitude, country, city, district } = place;
    User.location = { geolocation: { longitude, latitude }, country, city, district };
    bench.setMoment({ place });
    const weather = await weatherAt(place);
    if (!weather) return;
    User.weather = weather;
    bench.setMoment({ weather });
  }

  useEffect(() => {
    void nextAlmanacLine().then((almanac) => almanac && bench.setMoment({ almanac }));
  }, [bench]);

  // If place and weather can't be determined, templates show the last known values or leave them out.
  const bringPlace = useEffectEvent(() => void locate().catch(() => undefined));
  // Runs again when a new template or element is the first to show the place.
  useEffect(() => bringPlace(), [bench, isTold]);

  const photo = useStateOf(bench, (state) => state.document.picture?.uri);
  useEffect(() => {
    if (!photo) return;
    // If the photo's brightness can't be measured, the text on the photo is white.
    pictureShades(pictureAddress(photo)).then(
      (grid) => bench.setMoment({ shades: { uri: photo, grid } }),
      () => undefined,
    );
  }, [bench, photo]);
}
