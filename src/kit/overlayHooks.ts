import { createContext, useCallback, useContext } from 'react';

import { Siblings } from '@/services/Siblings';

/** The id of the overlay that contains a component. `ModalHost` provides it. Screens have none. */
export const OverlayContext = createContext<number | undefined>(undefined);

/**
 * Returns a function that closes the overlay of the calling component, even if others have been opened above it. The
 * function returns whether the overlay was still open. If the user has closed it while a request was running, the
 * overlay has been cancelled, and its callbacks must not be called.
 */
export function useCloseOverlay(): () => boolean {
  const id = useContext(OverlayContext);
  return useCallback(() => id !== undefined && Siblings.close(id), [id]);
}
