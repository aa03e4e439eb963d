/**
 * All endpoints of the company's servers that the app uses. The local service imports this table, so both use the same
 * URLs. Each area has a file with its record types, and its endpoints with their request and response types.
 */
import { accountEndpoints } from './account';
import { applicationEndpoints } from './application';
import { commentsEndpoints } from './comments';
import { elementsEndpoints } from './elements';
import type { Bases } from './endpoint';
import { eventsEndpoints } from './events';
import { feedEndpoints } from './feed';
import { fontsEndpoints } from './fonts';
import { moodsEndpoints } from './moods';
import { musicEndpoints } from './music';
import { noticesEndpoints } from './notices';
import { ownPicturesEndpoints } from './ownPictures';
import { paymentsEndpoints } from './payments';
import { peopleEndpoints } from './people';
import { photosEndpoints } from './photos';
import { placesEndpoints } from './places';
import { sentencesEndpoints } from './sentences';
import { talksEndpoints } from './talks';
import { templatesEndpoints } from './templates';
import { worksEndpoints } from './works';

const areas = [
  accountEndpoints,
  applicationEndpoints,
  commentsEndpoints,
  elementsEndpoints,
  eventsEndpoints,
  feedEndpoints,
  fontsEndpoints,
  moodsEndpoints,
  musicEndpoints,
  noticesEndpoints,
  ownPicturesEndpoints,
  paymentsEndpoints,
  peopleEndpoints,
  photosEndpoints,
  placesEndpoints,
  sentencesEndpoints,
  talksEndpoints,
  templatesEndpoints,
  worksEndpoints,
];

/** The intersection of all types in a union. */
type All<Part> = (Part extends unknown ? (part: Part) => void : never) extends (part: infer Whole) => void
  ? Whole
  : never;
type Endpoints = Bases & All<ReturnType<(typeof areas)[number]>>;

export function makeEndpoints(bases: Bases) {
  const table: Record<string, any> = { ...bases };
  for (const area of areas) {
    for (const [name, entry] of Object.entries(area(bases))) {
      // Several areas can add endpoints to the same group, such as `users`.
      table[name] = typeof entry === 'string' ? entry : { ...table[name], ...entry };
    }
  }
  return table as Endpoints;
}
