/** Importing a WebAssembly file returns its URL. */
declare module '*.wasm' {
  const address: string;
  export default address;
}

/** The package's source code. Its precompiled bundle imports modules of Node.js, which don't exist on phones. */
declare module 'exifreader/src/exif-reader' {
  export { load } from 'exifreader';
}

/** The module with which the image components of react-native-web load their pictures. */
declare module 'react-native-web/dist/modules/ImageLoader' {
  const ImageLoader: {
    /** Returns the id of the request, with which the request can be aborted. */
    load(address: string, onLoad: (loaded: object) => void, onError: (failure: Event) => void): number;
  };
  export default ImageLoader;
}
