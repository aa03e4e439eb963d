/** The bundler answers the address of the file. */
declare module '*.wasm' {
  const address: string;
  export default address;
}

/** The package's plain sources: its ready-made bundle for phones looks for modules of Node.js. */
declare module 'exifreader/src/exif-reader' {
  export { load } from 'exifreader';
}
