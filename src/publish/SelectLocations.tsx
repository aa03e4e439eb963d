import { Base, type SceneProps } from '@/kit/Base';
import type { LocationRecord } from '@/models/records';
import type { SelectLocationsParams, SelectorOption, SelectorResult } from '@/models/selector';
import { ExtraAPI } from '@/services/endpoints';
import { Geolocation } from '@/services/Geolocation';

import { firstResult, SelectorList, withTap } from './SelectorList';

interface State {
  options: SelectorOption[];
  result: SelectorResult;
}

interface Place {
  name: string;
  addr?: unknown;
}

const noPlace: SelectorOption = { subject: '不显示位置', value: '' };

/** The city and the address of where the phone is. */
function ownPlaces({ city, district, address, street }: LocationRecord): SelectorOption[] {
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

/** Each value once, in its first place. */
const withoutRepeats = (options: SelectorOption[]) =>
  options.filter(({ value }, place) => options.findIndex((other) => other.value === value) === place);

declare module '@/services/navigation/routes' {
  interface Routes {
    selectLocations: SelectLocationsParams;
  }
}

/**
 * Where a work was made. What needs no position can be chosen at once, and stays when the position can't
 * be had.
 */
export default class SelectLocations extends Base<SelectLocationsParams, State> {
  override navItems = { title: { text: '所在位置' } };

  private position?: LocationRecord;

  constructor(props: SelectLocationsParams & SceneProps) {
    const { selectedLocation } = props;
    const options = [{ ...noPlace, selected: !selectedLocation }];
    if (selectedLocation) options.push({ ...selectedLocation, selected: true });
    super(props, { options, result: firstResult([{ section: '', options }]), isLoading: true });
  }

  override componentDidMount() {
    super.componentDidMount();
    this.search()
      .catch(() => undefined)
      .then(() => this.resetLoading());
  }

  private async search() {
    this.position = (await Geolocation.getLocation()) as LocationRecord;
    this.add(ownPlaces(this.position));
    const { latitude: lat, longitude: lng } = this.position;
    const { info } = await post({ url: ExtraAPI.searchPlaces, data: { lat, lng }, alertOnError: false });
    this.add(nearbyPlaces(info?.pois));
  }

  private add(more: SelectorOption[]) {
    this.setState(({ options }) => ({ options: withoutRepeats([...options, ...more]) }));
  }

  private choose = (_section: number, option: SelectorOption) => {
    const result = withTap(this.state.result, 0, option);
    this.setState({ result });
    if (!result[0]) return;
    // Without a position only what was chosen before can be chosen again, and that changes nothing.
    if (this.position || option.value === '') this.props.onSelectOption(result, this.placeOf(option));
    this.navigator.pop();
  };

  private placeOf({ value }: SelectorOption) {
    if (!this.position) return undefined;
    const { longitude, latitude, country, province, city, district } = this.position;
    return { longitude, latitude, country, province, city, district, address: String(value) };
  }

  override getView() {
    const { options, result } = this.state;
    return <SelectorList sections={[{ section: '所在位置', options }]} result={result} onPress={this.choose} />;
  }
}
