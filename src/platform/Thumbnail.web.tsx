const filling = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;

/**
 * Uses an `img` element, because the `Image` of react-native-web measures itself, and the browser has to lay out the
 * whole page for each measurement.
 */
export function Thumbnail({ uri }: { uri: string }) {
  return <img src={uri} alt="" decoding="async" draggable={false} style={filling} />;
}
