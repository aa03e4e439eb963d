/** Small icons on selected pictures. */
export const pickers = [
  {
    name: 'x_close',
    width: 15,
    height: 15,
    colours: 32,
    drawing: `
      <circle cx="7.5" cy="7.5" r="7.5" fill="#191a1d" fill-opacity="0.75"/>
      <path d="M4.8 4.8l5.4 5.4M10.2 4.8l-5.4 5.4" stroke="#fffffe" stroke-width="1.4" stroke-linecap="round"/>`,
  },
];
