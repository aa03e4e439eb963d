/** The photo library's own name ("ph://…") of the picture or video behind an address, if it is one of iOS's library. */
export function libraryName(address: string): string | undefined {
  if (address.startsWith('ph://')) return address;
  const id = /^assets-library:.*[?&]id=([^&]+)/.exec(address)?.[1];
  return id && `ph://${id}/L0/001`;
}
