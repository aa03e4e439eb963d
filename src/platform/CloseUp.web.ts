import type { CloseUpProps } from './CloseUp.types';

/** Renders nothing: browsers show enlarged pictures at full resolution without it. */
export const CloseUp = (_: CloseUpProps) => null;
