/** Pictures that ship with the app and that templates and documents name. */
import { Image, type ImageSourcePropType } from 'react-native';

import { deployment } from '@/platform/deployment';
import loginBackground from '~assets/images/login_background.png';
import logo2 from '~assets/images/logo2.png';

import { elementPictures } from './elements/pictures';

const pictures = new Map<string, ImageSourcePropType>(
  Object.entries({ login_background: loginBackground, logo2, ...elementPictures }),
);

const path = '/app/elements/';

/** Other versions of the app don't have the pictures of the built-in kinds: they find them here. */
export const addressOnWeb = (name: string) =>
  Object.hasOwn(elementPictures, name) ? `${deployment.get('imageHost')}${path}${name}.png` : name;

/** Nobody needs to fetch what he has. */
const packaged = (address: string) => {
  const [, name] = address.split(path);
  return pictures.get(name?.endsWith('.png') ? name.slice(0, -4) : address);
};

export const isPackaged = (address: string) => packaged(address) !== undefined;

/** For those who read the file: a browser has an address for each picture, a phone looks for it. */
export function pictureAddress(address: string): string {
  const source = pictureSource(address);
  // Phones number the pictures of the app.
  return (typeof source === 'number' ? Image.resolveAssetSource(source) : (source as { uri: string })).uri;
}

/** What an image view takes for an address or a name. A stranger's document may lack it. */
export const pictureSource = (address = ''): ImageSourcePropType => packaged(address) ?? { uri: address };
