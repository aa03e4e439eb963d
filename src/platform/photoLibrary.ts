import { Asset } from 'expo-media-library';

/** The photo library's own name ("ph://…") of the picture or video behind an address, if it is one of iOS's library. */
export function libraryName(address: string): string | undefined {
  if (address.startsWith('ph://')) return address;
  const id = /^assets-library:.*[?&]id=([^&]+)/.exec(address)?.[1];
  return id && `ph://${id}/L0/001`;
}

/**
 * Pictures of the iOS photo library have addresses of their own. This answers the file behind one, and
 * any other address unchanged.
 */
export async function readableAddress(address: string): Promise<string> {
  const name = libraryName(address);
  return name ? new Asset(name).getUri() : address;
}
