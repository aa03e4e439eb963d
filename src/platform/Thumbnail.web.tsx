const filling = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;

/** The library's image view measures itself, which makes the browser lay out the whole page for each one. */
export function Thumbnail({ uri }: { uri: string }) {
  return <img src={uri} alt="" decoding="async" draggable={false} style={filling} />;
}
