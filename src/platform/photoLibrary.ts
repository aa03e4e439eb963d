/**
 * Returns the id ("ph://…") of a picture or video in iOS's photo library, or undefined if the address isn't from there.
 */
export function libraryName(address: string): string | undefined {
  if (address.startsWith('ph://')) return address;
  const id = /^assets-library:.*[?&]id=([^&]+)/.exec(address)?.[1];
  return id && `ph://${id}/L0/001`;
}

/** Whether a picture or video is still in iOS's photo library, be it only in iCloud, and the app has access to it. */
export async function isInLibrary(name: string): Promise<boolean> {
  const { Asset } = await import('expo-media-library');
  return new Asset(name).getMediaType().then(
    () => true,
    () => false,
  );
}
