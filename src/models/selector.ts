/** The parameters and results of the screens "selector" and "selectLocations". */
import type { ReactNode } from 'react';

import type { LocationRecord } from '@/api/places';

export type OptionValue = number | boolean | string;

export interface SelectorOption {
  subject: string;
  /** Identifies the option within its section. */
  value: OptionValue;
  /** The option is selected when the screen opens. */
  selected?: boolean;
  /** A second line in a lighter colour. */
  description?: string;
  /** Rendered instead of the subject. */
  component?: ReactNode;
}

export interface SelectorSection {
  /** The heading, which is shown if there are several sections. */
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

/** The params of the route "selectLocations". */
export interface SelectLocationsParams {
  /** The previously selected place. */
  selectedLocation?: SelectorOption | null;
  /** An option with an empty value means that no place is shown. */
  onSelectOption: (result: SelectorResult, place?: PickedLocation) => void;
}
