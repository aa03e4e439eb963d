/**
 * 240 colours in three rows: first greys, then all hues in the order of the colour wheel, each from light to saturated.
 */
// prettier-ignore
export const allColors = [
  [
    '#000000', '#696969', '#808080', '#a9a9a9', '#c0c0c0', '#d3d3d3', '#dcdcdc', '#f5f5f5', '#ffffff', '#fffafa',
    '#fcdfde', '#f1c7c5', '#f1a19e', '#f47874', '#d96a66', '#e23a34', '#db1812', '#9c2b27', '#8e100b', '#ff0000',
    '#fce5de', '#f1d0c5', '#f1b29e', '#f49274', '#d98166', '#e25d34', '#db4112', '#9c4227', '#8e2a0b', '#fce8de',
    '#f1d4c5', '#f1ba9e', '#f49e74', '#d98c66', '#e26e34', '#db5512', '#9c4e27', '#8e370b', '#fcebde', '#f1d8c5',
    '#f1c29e', '#f4ab74', '#d99866', '#e27f34', '#db6912', '#9c5a27', '#8e440b', '#fceede', '#f1dcc5', '#f1ca9e',
    '#f4b874', '#d9a366', '#e29134', '#db7d12', '#9c6527', '#8e510b', '#fcf1de', '#f1e3c9', '#f2d6a6', '#f5ca80',
    '#dcb675', '#e5ab48', '#eda01c', '#b6842e', '#a77218', '#8e5e0b', '#fdf5dd', '#efe1ba', '#f1d484', '#f5c84a',
    '#d0a838', '#bc8f15', '#8e6b0b', '#fdf8dd', '#ede3b2', '#efda70', '#f4d22b', '#b29c2a', '#8e780b', '#fffdd0',
  ],
  [
    '#fffff0', '#fdfbdd', '#efebba', '#f1ea84', '#f5ea4a', '#d0c638', '#bcb115', '#8e850b', '#ffff00', '#ffff00',
    '#f8fddd', '#e6efba', '#dff184', '#d9f54a', '#b7d038', '#a0bc15', '#788e0b', '#f0fddd', '#daefba', '#c5f184',
    '#b1f54a', '#93d038', '#79bc15', '#5a8e0b', '#e1fddd', '#cbf1c5', '#a7f49b', '#82f770', '#74db64', '#47e82e',
    '#28e10c', '#359e25', '#1d8e0b', '#00ff00', '#ddfde5', '#b2edc0', '#70ef8e', '#2bf45a', '#2ab24a', '#0b8e2a',
    '#ddfded', '#baefd5', '#84f1ba', '#4af5a0', '#38d084', '#15bc68', '#0b8e4d', '#ddfdf7', '#c0f0e7', '#91f3df',
    '#60f7d8', '#51d6bc', '#19e0b8', '#0abf9b', '#0b8e74', '#e0ffff', '#e0ffff', '#ddfdfc', '#90e5e2', '#22e6e0',
    '#0b8e89', '#00ffff', '#00ffff', '#ddfafd', '#a5e3ea', '#53ddec', '#0ccce1', '#0b818e', '#ddf5fd', '#b2dded',
    '#70cdef', '#2bbef4', '#2a8eb2', '#0b6b8e', '#ddf0fd', '#a5cfea', '#53afec', '#0c8ce1', '#0b5a8e', '#8899aa',
  ],
  [
    '#1e90ff', '#ddecfd', '#c0d7f0', '#91bff3', '#60a6f7', '#518fd6', '#1976e0', '#0a5ebf', '#0b488e', '#dde7fd',
    '#c0cff0', '#91aff3', '#608df7', '#5179d6', '#1955e0', '#0a40bf', '#0b328e', '#dde0fd', '#bac0ef', '#848ff1',
    '#4a5bf5', '#3847d0', '#1526bc', '#0b188e', '#0000ff', '#e2ddfd', '#c3baef', '#9684f1', '#664af5', '#5138d0',
    '#3115bc', '#210b8e', '#eaddfd', '#cfbaef', '#af84f1', '#8e4af5', '#7538d0', '#5815bc', '#3f0b8e', '#f3ddfd',
    '#ddbaef', '#cd84f1', '#bc4af5', '#9e38d0', '#8415bc', '#620b8e', '#f9ddfd', '#e5b2ed', '#de70ef', '#d92bf4',
    '#a02ab2', '#7c0b8e', '#ff00ff', '#ff00ff', '#bd0fb1', '#fdddf1', '#f0c0df', '#f391cf', '#f760bf', '#d651a6',
    '#e01997', '#bf0a7d', '#8e0b5e', '#fcdeea', '#f0c1d4', '#f094b9', '#f2649d', '#d45487', '#da1f6a', '#ba0f53',
    '#8e0b3f', '#fcdee3', '#f0c1c9', '#f094a4', '#f2647c', '#d45469', '#da1f3e', '#ba0f2c', '#8e0b21', '#e32636',
  ],
];
