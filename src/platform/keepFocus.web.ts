/** Browsers move the focus to whatever is pressed, which closes the keyboard before the press counts. */
export const keepFocus: object = {
  onMouseDown(press: MouseEvent) {
    if (!(press.target as Element).matches('input, textarea')) press.preventDefault();
  },
};
