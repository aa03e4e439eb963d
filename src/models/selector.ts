/** The parameters and results of the screens "selector" and "selectLocations". */
import type { ReactNode } from 'react';

import type { LocationRecord } from '@/api/places';

export type OptionValue = number | boolean | string;

export interface SelectorOption {
  subject: string;
  /** Identifies the option within its section. */
  value: OptionValue;
  /** Whether the option is already selected when the screen opens. */
  selected?: boolean;
  /** A second line below the option's name, in a lighter colour. */
  description?: string;
  /** A component that is rendered instead of the option's name. */
  component?: ReactNode;
}

export interface SelectorSection {
  /** The heading of the section, which is only shown if there are several sections. */
  section: string;
  options: SelectorOption[];
}

/** The selected option of each section; undefined for sections without a selection. */
export type SelectorResult = (SelectorOption | undefined)[];

/**
 * The parameters of the route "selector". With a single section a tap returns the result, with several sections the
 * button "完成" does.
 */
export interface SelectorParams {
  title?: string;
  options: SelectorSection[];
  onSelectOption: (result: SelectorResult) => void;
}

/** The position of the device, with the selected place as its address. */
export type PickedLocation = Pick<
  LocationRecord,
  'longitude' | 'latitude' | 'country' | 'province' | 'city' | 'district'
> & {
  address: string;
};

/** The parameters of the route "selectLocations". */
export interface SelectLocationsParams {
  /** The previously selected place. */
  selectedLocation?: SelectorOption | null;
  /** Called with the selected place. An option with an empty value means that no place is shown. */
  onSelectOption: (result: SelectorResult, place?: PickedLocation) => void;
}
