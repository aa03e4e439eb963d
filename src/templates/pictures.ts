/** Pictures that ship with the app and that templates and documents name. */
import type { ImageSourcePropType } from 'react-native';

import loginBackground from '~assets/images/login_background.png';

import { elementPictures } from './elements/pictures';

const pictures: Record<string, ImageSourcePropType | undefined> = { login_background: loginBackground, ...elementPictures };

export const isPackaged = (name: string) => Object.hasOwn(pictures, name);

/** What an image view takes for an address or a name. */
export const pictureSource = (address: string): ImageSourcePropType =>
  (isPackaged(address) && pictures[address]) || { uri: address };
