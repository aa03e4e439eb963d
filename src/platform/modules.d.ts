/** The bundler answers the address of the file. */
declare module '*.wasm' {
  const address: string;
  export default address;
}

/** The package's plain sources: its ready-made bundle for phones looks for modules of Node.js. */
declare module 'exifreader/src/exif-reader' {
  export { load } from 'exifreader';
}

/** What the package's image views load their pictures with. */
declare module 'react-native-web/dist/modules/ImageLoader' {
  const ImageLoader: {
    /** Answers a number, by which it can be given up. */
    load(address: string, onLoad: (loaded: object) => void, onError: (failure: Event) => void): number;
  };
  export default ImageLoader;
}
