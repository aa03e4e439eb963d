/** The packages' own parts, which come without types. */
declare module 'react-native-web/dist/*';
