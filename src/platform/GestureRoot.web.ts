/** Browsers don't need React Native Gesture Handler, which would make up an eighth of the script of the first page. */
export { View as GestureRoot } from 'react-native';
