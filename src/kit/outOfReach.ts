/**
 * Props of a view that is covered, or out of sight beside the one that is shown: while it is, neither keyboard nor
 * screen readers get into it. Browsers go by the first one, phones by the second. By the third the view stays in the
 * phone's window: else it would come and go there with the second, and take out for a moment all that lies in it.
 */
export const outOfReach = (isOut: boolean): object => ({ inert: isOut, 'aria-hidden': isOut, collapsable: false });
