import type { CloseUpProps } from './CloseUp.types';

/** Browsers draw all pixels of a picture that is enlarged. */
export const CloseUp = (_: CloseUpProps) => null;
