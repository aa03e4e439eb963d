import { Asset } from 'expo-media-library';

/**
 * Pictures of the iOS photo library have addresses of their own. This answers the file behind one, and
 * any other address unchanged.
 */
export async function readableAddress(address: string): Promise<string> {
  if (address.startsWith('ph://')) return new Asset(address).getUri();
  const id = /^assets-library:.*[?&]id=([^&]+)/.exec(address)?.[1];
  return id ? new Asset(`ph://${id}/L0/001`).getUri() : address;
}
