/** How a choice travels between the screens "selector" and "selectLocations" and whoever opened them. */
import type { ReactNode } from 'react';

import type { LocationRecord } from '@/api/places';

export type OptionValue = number | boolean | string;

export interface SelectorOption {
  subject: string;
  /** Tells the options of a section apart. */
  value: OptionValue;
  /** Chosen when the screen opens. */
  selected?: boolean;
  /** A second, quieter line. */
  description?: string;
  /** Drawn in place of the subject. */
  component?: ReactNode;
}

export interface SelectorSection {
  /** Its heading, shown when there are several sections. */
  section: string;
  options: SelectorOption[];
}

/** By section. One without a choice has none. */
export type SelectorResult = (SelectorOption | undefined)[];

/** The params of the route "selector". A single section hands over at the tap, several by "完成". */
export interface SelectorParams {
  title?: string;
  options: SelectorSection[];
  onSelectOption: (result: SelectorResult) => void;
}

/** Where the phone is, with the chosen place as its address. */
export type PickedLocation = Pick<
  LocationRecord,
  'longitude' | 'latitude' | 'country' | 'province' | 'city' | 'district'
> & {
  address: string;
};

/** The params of the route "selectLocations". */
export interface SelectLocationsParams {
  /** What was chosen the last time. */
  selectedLocation?: SelectorOption | null;
  /** An option with an empty value: no place is to be shown. */
  onSelectOption: (result: SelectorResult, place?: PickedLocation) => void;
}
