/** The colours of the palette, in rows of eleven. */
// prettier-ignore
export const colors = [
  '#ffffff', '#000000', '#f83232', '#ed4b4b', '#f78080', '#fbacac', '#f3356b', '#f64fa2', '#fc7dbc', '#ffade5', '#ea25e3',
  '#f33391', '#f43ec7', '#f9b833', '#eeb94b', '#f7d180', '#fbe0b0', '#f58232', '#f56d4d', '#fc967c', '#ffacac', '#e9235a',
  '#c8d355', '#d6bf5a', '#54d474', '#67d181', '#94e2a7', '#b8ecc5', '#5cd153', '#87d96c', '#a7e794', '#d2f0bc', '#a3c844',
  '#33f446', '#59f63d', '#37bdfc', '#4abeee', '#7ed4f6', '#abe4fa', '#34f1f3', '#4ef6cf', '#7efcdf', '#a8ffdd', '#49d875',
  '#6ed1d5', '#2cc79c', '#5b3dec', '#6f56e4', '#9989ef', '#bcb0f5', '#4255e7', '#5a88ee', '#84a9f3', '#b0d5f9', '#32b9db',
  '#81af77', '#96b580', '#78b2b1', '#84b3b2', '#aacdce', '#c9dfe0', '#79af9f', '#89bba2', '#accebc', '#c9e2d1', '#658766',
  '#a76fab', '#9976ad', '#ac736e', '#7e95b9', '#9dbcbb', '#c6b4b3', '#aa6f7d', '#b38197', '#bc9baa', '#c7b3c0', '#a16271',
];
