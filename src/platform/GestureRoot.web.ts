/** A browser needs no gesture kit, which would be an eighth of the first page. */
export { View as GestureRoot } from 'react-native';
