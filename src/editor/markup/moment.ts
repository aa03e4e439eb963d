/** What templates tell of the moment in which a picture is made: day, place, weather, almanac, and who makes it. */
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
  /** The line of the almanac on show. */
  almanac?: AlmanacLine;
  signature?: WaterMarkSettings;
  /** How light the page's photo is. */
  shades?: { uri: string; grid: Shades };
}

/** For days without an entry. */
const quietDay: AlmanacLine = { type: 0, content: '浪荡' };

export function almanacValues({ type, content }: AlmanacLine): Values {
  const tabooType = type === 0 ? '宜' : '忌';
  return { tabooType, taboo: content, tabooFull: `${tabooType} ${content}` };
}

/** Photos of the camera, and those of earlier drafts and works, come without any: they have those of all others. */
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

/** What texts may name and drafts keep as it was: day, place and weather, as far as they are known. */
export function toldBy({ date, place, weather }: Moment): Set<string> {
  const later = [...ofUserAndPhoto, ...(weather ? [] : ['weather', 'temperature'])];
  const named = [...Object.keys(basePlaceholders(dayDataOf(date))), ...Object.keys(placeValues(place ?? {}))];
  return new Set(named.filter((name) => !later.includes(name)));
}

/** What a draft says of its surroundings. */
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

/** "ISO 100 F2.8 1/125S": what the camera tells of a photo. */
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

/** The user's own record. */
export const userValues = (): Values => ({
  ...(owner().username && { username: owner().username }),
  ...(User.qr && { qr: User.qr }),
  ...(User.logo && { logo: User.logo }),
});

/** As far as they are known. */
export const surroundingsOf = ({ place, weather, almanac }: Moment, picture?: MarkupPicture): Values => ({
  ...(almanac && almanacValues(almanac)),
  ...placeValues(place ?? {}),
  ...(weather && {
    ...weather,
    weatherIcon: `${deployment.get('apiHost')}/api/templates/weather-icons?weather=${encodeURIComponent(weather.weather)}`,
  }),
  ...cameraValues(picture),
});

/** By data entry, what components show until somebody writes something else there. */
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
