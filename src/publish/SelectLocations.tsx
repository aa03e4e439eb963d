import { useEffect, useState } from 'react';

import type { LocationRecord } from '@/api/places';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { ask } from '@/models/ask';
import type { SelectLocationsParams, SelectorOption } from '@/models/selector';
import { API } from '@/services/endpoints';
import { Geolocation } from '@/services/Geolocation';

import { firstResult, SelectorList } from './SelectorList';

interface Place {
  name: string;
  addr?: unknown;
}

const noPlace: SelectorOption = { subject: '不显示位置', value: '' };

/** Returns the city and the address of the device's position. */
function currentPlaces({ city, district, address, street }: LocationRecord): SelectorOption[] {
  const area = city + district;
  return [
    ...(city ? [{ subject: area, value: area }] : []),
    ...(address ? [{ subject: address, value: address, description: street }] : []),
  ];
}

const nearbyPlaces = (places: Place[] = []): SelectorOption[] =>
  places
    .filter(({ addr }) => typeof addr === 'string' && addr !== '')
    .map(({ name, addr }) => ({ subject: name, value: name, description: addr as string }));

/** Removes options with the same value as an earlier option. */
const withoutRepeats = (options: SelectorOption[]) =>
  options.filter(({ value }, index) => options.findIndex((other) => other.value === value) === index);

declare module '@/services/navigation/routes' {
  interface Routes {
    selectLocations: SelectLocationsParams;
  }
}

/** Returns the record of the chosen place that is stored with a work. */
function placeOf({ value }: SelectorOption, position: LocationRecord) {
  const { longitude, latitude, country, province, city, district } = position;
  return { longitude, latitude, country, province, city, district, address: String(value) };
}

/**
 * The screen where the author chooses the place of a work. Options that need no position can be chosen immediately, and
 * stay available if the device can't determine its position.
 */
export default function SelectLocations({ selectedLocation, onSelectOption }: SelectLocationsParams) {
  const navigator = useNavigator();
  const first: SelectorOption[] = [
    { ...noPlace, selected: !selectedLocation },
    ...(selectedLocation ? [{ ...selectedLocation, selected: true }] : []),
  ];
  const [nearby, setNearby] = useState<SelectorOption[]>([]);
  const options = withoutRepeats([...first, ...nearby]);
  const [result, setResult] = useState(() => firstResult([{ section: '', options: first }]));
  const [position, setPosition] = useState<LocationRecord>();
  const [isLoading, setLoading] = useState(true);

  useEffect(() => {
    const add = (more: SelectorOption[]) => setNearby((known) => [...known, ...more]);
    async function search() {
      const found = (await Geolocation.getLocation()) as LocationRecord;
      setPosition(found);
      add(currentPlaces(found));
      const { latitude: lat, longitude: lng } = found;
      const { info } = await ask(API.searchPlaces, { lat, lng });
      add(nearbyPlaces(info?.pois));
    }
    void search()
      .catch(() => undefined)
      .then(() => setLoading(false));
  }, []);

  function choose(_section: number, option: SelectorOption) {
    setResult([option]);
    // The previous choice keeps its position unless it is nearby. The device may be elsewhere now.
    const isNearby = nearby.some(({ value }) => value === option.value);
    if (isNearby || option.value === '') onSelectOption([option], position && placeOf(option, position));
    navigator.pop();
  }

  return (
    <BasePage navItems={{ title: { text: '所在位置' } }} isLoading={isLoading}>
      <SelectorList sections={[{ section: '所在位置', options }]} result={result} onPress={choose} />
    </BasePage>
  );
}
