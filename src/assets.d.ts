declare module '*.png' {
  import type { ImageSourcePropType } from 'react-native';

  const picture: ImageSourcePropType;
  export default picture;
}

declare module '*.jpg' {
  import type { ImageSourcePropType } from 'react-native';

  const picture: ImageSourcePropType;
  export default picture;
}

declare module '*.ttf' {
  const font: number;
  export default font;
}

declare module '*.otf' {
  const font: number;
  export default font;
}

declare module 'opencc-js/dict/STCharacters' {
  /** Pairs of a simplified and a traditional character, separated by bars: "万 萬|与 與". */
  const pairs: string;
  export default pairs;
}

declare module 'opencc-js/dict/TSCharacters' {
  /** Pairs of a traditional and a simplified character, separated by bars: "萬 万|與 与". */
  const pairs: string;
  export default pairs;
}

declare module 'opencc-js/dict/STPhrases' {
  /** Pairs of a simplified and a traditional phrase, separated by bars: "一丝不挂 一絲不掛|一争两丑 一爭兩醜". */
  const pairs: string;
  export default pairs;
}
