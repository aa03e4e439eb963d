/**
 * Props for the outermost view of everything that is captured as a picture. Android removes views that only arrange
 * others, unless they aren't `collapsable`. In browsers, `translate` keeps the text from being translated, and the
 * colours from being replaced by those of a high-contrast mode (`public/index.html`).
 */
export const capturedView = { collapsable: false, translate: 'no' } as { collapsable: boolean };
