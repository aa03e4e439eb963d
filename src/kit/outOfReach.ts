/**
 * Returns the props of a view that can be covered or off-screen. While `isOut` is true, neither the keyboard focus nor
 * screen readers can enter the view. Browsers use `inert`, phones `aria-hidden`. Without `collapsable: false`, React
 * Native would create and remove the native view whenever `aria-hidden` changes, which briefly removes everything
 * inside it (`ViewShadowNode.cpp`).
 */
export const outOfReach = (isOut: boolean): object => ({ inert: isOut, 'aria-hidden': isOut, collapsable: false });
