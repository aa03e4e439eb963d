/** In browsers `missingFiles.web.ts` requests all pictures again. */
export { Image as RetriedImage } from 'react-native';
