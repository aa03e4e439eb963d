/** Always undefined, because browsers have no photo library. */
export const libraryName = (_address: string): string | undefined => undefined;

export const isInLibrary = async (_name: string): Promise<boolean> => false;
