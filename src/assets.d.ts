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
  /** "simplified traditional" pairs, separated by bars. */
  const pairs: string;
  export default pairs;
}

declare module 'opencc-js/dict/STPhrases' {
  /** "simplified traditional" pairs, separated by bars. */
  const pairs: string;
  export default pairs;
}
