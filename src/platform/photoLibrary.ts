/** The photo library's own name ("ph://…") of the picture or video behind an address, if it is one of iOS's library. */
export function libraryName(address: string): string | undefined {
  if (address.startsWith('ph://')) return address;
  const id = /^assets-library:.*[?&]id=([^&]+)/.exec(address)?.[1];
  return id && `ph://${id}/L0/001`;
}

/** Whether iOS's library still has it, be it in the cloud alone, and shares it with the app. */
export async function isInLibrary(name: string): Promise<boolean> {
  const { Asset } = await import('expo-media-library');
  return new Asset(name).getMediaType().then(
    () => true,
    () => false,
  );
}
