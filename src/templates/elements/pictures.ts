import type { ImageSourcePropType } from 'react-native';

/** What the built-in kinds draw, by the names that their data holds. */
export const elementPictures: Record<string, ImageSourcePropType> = {};
