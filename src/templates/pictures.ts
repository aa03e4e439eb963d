/** The pictures that are bundled with the app, and to which templates and documents refer by name. */
import { Image, type ImageSourcePropType } from 'react-native';

import { deployment } from '@/platform/deployment';
import loginBackground from '~assets/images/login_background.png';
import logo2 from '~assets/images/logo2.png';

import { elementPictures } from './elements/pictures';

const pictures = new Map<string, ImageSourcePropType>(
  Object.entries({ login_background: loginBackground, logo2, ...elementPictures }),
);

const path = '/app/elements/';

/** Returns the URL of a bundled element's picture, for other versions of the app, which don't contain that picture. */
export const addressOnWeb = (name: string) =>
  Object.hasOwn(elementPictures, name) ? `${deployment.get('imageHost')}${path}${name}.png` : name;

/** Returns the bundled picture for its name or URL, so that the app doesn't have to download the picture. */
const packaged = (address: string) => {
  const [, name] = address.split(path);
  return pictures.get(name?.endsWith('.png') ? name.slice(0, -4) : address);
};

export const isPackaged = (address: string) => packaged(address) !== undefined;

/** Returns the address from which the file of a picture can be read, also for bundled pictures. */
export function pictureAddress(address: string): string {
  const source = pictureSource(address);
  // On phones, React Native identifies bundled pictures by numbers.
  return (typeof source === 'number' ? Image.resolveAssetSource(source) : (source as { uri: string })).uri;
}

/**
 * Returns the source of an image view for the address of a picture or the name of a bundled one. In documents from
 * other users, the address may be missing.
 */
export const pictureSource = (address = ''): ImageSourcePropType => packaged(address) ?? { uri: address };
