/**
 * The values that a template can show of the moment at which a picture is made: day, place, weather, almanac, and the
 * user.
 */
import type { ComponentDefinition } from '@/api/catalogue';
import type { LocationRecord } from '@/api/places';
import type { SentenceRecord } from '@/api/sentences';
import { Sentence } from '@/models/Sentence';
import { deployment } from '@/platform/deployment';
import type { Shades } from '@/platform/pictureShades.types';
import { owner, type WaterMarkSettings } from '@/services/Config';
import { quietColors } from '@/services/Images';
import { type BaseData, basePlaceholders, type Weather } from '@/templates/markup/baseData';
import { dayDataOf } from '@/templates/markup/dayData';

import type { AlmanacLine } from '../stamps/almanac';
import type { Values, MarkupDocument, MarkupPicture } from './document';

export interface Moment {
  date: Date;
  place?: Partial<LocationRecord>;
  weather?: { temperature: string | number; weather: string };
  /** The entry of the Chinese almanac that is shown. */
  almanac?: AlmanacLine;
  signature?: WaterMarkSettings;
  /** The brightness of the page's photo, as a grid of values. */
  shades?: { uri: string; grid: Shades };
}

/** The almanac entry for days that have none. */
const quietDay: AlmanacLine = { type: 0, content: '浪荡' };

export function almanacValues({ type, content }: AlmanacLine): Values {
  const tabooType = type === 0 ? '宜' : '忌';
  return { tabooType, taboo: content, tabooFull: `${tabooType} ${content}` };
}

/**
 * Returns the main colours of a photo as values for templates. Photos from the camera and from earlier drafts and works
 * come without colours; they all get the same ones.
 */
export function colorsOf(picture?: MarkupPicture) {
  const { recommend, vibrant, muted } = picture?.dominantColors?.recommend ? picture.dominantColors : quietColors;
  return {
    dominantColor: recommend,
    dominantColorVibrant: vibrant || recommend,
    dominantColorMuted: muted || recommend,
  };
}

export const dayOf = ({ date }: Moment, picture?: MarkupPicture): BaseData => ({
  ...dayDataOf(date),
  ...colorsOf(picture),
});

export const weatherOf = ({ weather }: Moment): Weather | undefined =>
  weather && { tmp: weather.temperature, cond_txt: weather.weather };

const ofUserAndPhoto = ['username', 'userAvatar', 'dominantColor', 'dominantColorVibrant', 'dominantColorMuted'];

/**
 * Returns the names of the day, place and weather values that are known. Texts can refer to these values, and drafts
 * store them.
 */
export function toldBy({ date, place, weather }: Moment): Set<string> {
  const later = [...ofUserAndPhoto, ...(weather ? [] : ['weather', 'temperature'])];
  const named = [...Object.keys(basePlaceholders(dayDataOf(date))), ...Object.keys(placeValues(place ?? {}))];
  return new Set(named.filter((name) => !later.includes(name)));
}

/** Returns the place, weather and almanac values that a draft has recorded. */
export function seenIn({ data = {} }: ComponentDefinition): Values {
  const seen = Object.entries(data).filter(([, field]) => field?.isSeen);
  return Object.fromEntries(seen.map(([name, field]) => [name, field.default]));
}

const degrees = (value: number, [positive, negative]: string) =>
  `${Number(Math.abs(value).toFixed(4))}°${value < 0 ? negative : positive}`;

function placeValues({ city = '', district = '', address = '', latitude, longitude }: Partial<LocationRecord>): Values {
  if (!city && !district) return {};
  return {
    city,
    city2: city.replace(/市$/, ''),
    district,
    location: address,
    ...(latitude !== undefined && { latitude: degrees(latitude, 'NS') }),
    ...(longitude !== undefined && { longitude: degrees(longitude, 'EW') }),
  };
}

/** Returns the camera settings of a photo, such as "ISO 100 F2.8 1/125S". */
function cameraValues({ exif = {} }: Partial<MarkupPicture> = {}): Values {
  const { ISOSpeedRatings: iso, FNumber: aperture, ExposureTime: time } = exif['{Exif}'] ?? exif;
  const parts = [
    iso && `ISO ${[iso].flat()[0]}`,
    aperture && `F${aperture}`,
    time && (time < 1 ? `1/${Math.round(1 / time)}S` : `${Math.round(time)}S`),
  ];
  const told = parts.filter(Boolean).join(' ');
  return told ? { exif: told } : {};
}

/** Values from the user's account: name, QR code and logo. */
export const userValues = (): Values => ({
  ...(owner().username && { username: owner().username }),
  ...(User.qr && { qr: User.qr }),
  ...(User.logo && { logo: User.logo }),
});

/** The values for place, weather, almanac and camera settings, as far as they are known. */
export const surroundingsOf = ({ place, weather, almanac }: Moment, picture?: MarkupPicture): Values => ({
  ...(almanac && almanacValues(almanac)),
  ...placeValues(place ?? {}),
  ...(weather && {
    ...weather,
    weatherIcon: `${deployment.get('apiHost')}/api/templates/weather-icons?weather=${encodeURIComponent(weather.weather)}`,
  }),
  ...cameraValues(picture),
});

/** Returns the values that components show until the user enters others, by data entry. */
export function momentValues(moment: Moment, { picture, template, sentence }: MarkupDocument): Values {
  const { canvasBackground } = template;
  return {
    ...almanacValues(quietDay),
    ...surroundingsOf(moment, picture),
    ...userValues(),
    ...(canvasBackground && { canvasBackgroundColor: canvasBackground }),
    ...(sentence && { sentenceContent: sentence.content ?? '', sentenceAuthor: authorLine(sentence) }),
  };
}

export const authorLine = (sentence: SentenceRecord) => new Sentence(sentence).getAuthorSource() ?? '';
