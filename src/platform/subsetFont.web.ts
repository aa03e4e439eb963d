/**
 * Reduces a font file to the characters that are needed, using HarfBuzz. A whole Chinese font has several megabytes.
 */
import subsetterAddress from 'harfbuzzjs/dist/harfbuzz-subset.wasm';

/**
 * The functions of the WebAssembly module that are used here, by their names in C. They take and return addresses in
 * the module's memory.
 */
type Subsetter = Record<string, (...values: number[]) => number> & { memory: WebAssembly.Memory };

const writable = 2;
const layoutFeatures = 6;

let compiled: Promise<WebAssembly.Module> | undefined;

function compile(): Promise<WebAssembly.Module> {
  compiled ??= WebAssembly.compileStreaming(fetch(subsetterAddress)).catch((failure) => {
    compiled = undefined;
    throw failure;
  });
  return compiled;
}

function isWhole(font: Uint8Array) {
  const signature = String.fromCharCode(...font.subarray(0, 4));
  return ['\0\x01\0\0', 'OTTO', 'true', 'ttcf'].includes(signature);
}

/**
 * Returns the font reduced to these characters. Each call creates its own instance of the module, so that the memory
 * for a large font is freed afterwards.
 */
export async function subsetFont(font: Uint8Array, characters: Iterable<string>): Promise<Uint8Array<ArrayBuffer>> {
  if (!isWhole(font)) throw new Error('Only uncompressed TrueType and OpenType fonts can be reduced');
  const { exports } = await WebAssembly.instantiate(await compile());
  const hb = exports as unknown as Subsetter;
  const memory = (start: number, length: number) => new Uint8Array(hb.memory.buffer, start, length);
  hb._initialize();

  const source = hb.malloc(font.length);
  memory(source, font.length).set(font);
  const face = hb.hb_face_create(hb.hb_blob_create(source, font.length, writable, 0, 0), 0);

  const input = hb.hb_subset_input_create_or_fail();
  // Keeps all OpenType features, because vertical text, for example, has punctuation marks of its own.
  const features = hb.hb_subset_input_set(input, layoutFeatures);
  hb.hb_set_clear(features);
  hb.hb_set_invert(features);
  const wanted = hb.hb_subset_input_unicode_set(input);
  for (const character of characters) hb.hb_set_add(wanted, character.codePointAt(0)!);

  const subset = hb.hb_subset_or_fail(face, input);
  const result = subset && hb.hb_face_reference_blob(subset);
  const length = result && hb.hb_blob_get_length(result);
  if (!length) throw new Error('The font could not be reduced');
  return memory(hb.hb_blob_get_data(result, 0), length).slice();
}
