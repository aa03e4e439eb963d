/**
 * Props of a view that is covered, or out of sight beside the one that is shown: while it is, neither keyboard nor
 * screen readers get into it. Browsers go by the first one, phones by the second.
 */
export const outOfReach = (isOut: boolean): object => ({ inert: isOut, 'aria-hidden': isOut });
