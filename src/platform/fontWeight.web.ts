/** Returns the style unchanged, because browsers can make any font bold. */
export const keptInFont = <Style>(style: Style): Style => style;
