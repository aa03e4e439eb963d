/** Pictures that ship with the app and that templates and documents name. */
import { Image, type ImageSourcePropType } from 'react-native';

import loginBackground from '~assets/images/login_background.png';
import logo2 from '~assets/images/logo2.png';

import { elementPictures } from './elements/pictures';

const pictures = new Map<string, ImageSourcePropType>(
  Object.entries({ login_background: loginBackground, logo2, ...elementPictures }),
);

export const isPackaged = (name: string) => pictures.has(name);

/** For those who read the file: a browser has an address for each picture, a phone looks for it. */
export function pictureAddress(address: string): string {
  const source = pictureSource(address);
  // Phones number the pictures of the app.
  return (typeof source === 'number' ? Image.resolveAssetSource(source) : (source as { uri: string })).uri;
}

/** What an image view takes for an address or a name. */
export const pictureSource = (address: string): ImageSourcePropType => pictures.get(address) ?? { uri: address };
