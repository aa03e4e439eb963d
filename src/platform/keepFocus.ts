/** Props of a view in which a press leaves the focus where it is, in a text field. Phones always do so. */
export const keepFocus: object = {};
