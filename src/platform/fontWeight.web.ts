/** Browsers make any font bold. */
export const keptInFont = <Style>(style: Style): Style => style;
