import { layOutSignature } from './signatureLayouts';

const viewbox = { width: 200, height: 100 };

it.each([
  ['Signature1', { width: 200, height: 100 }, 32 * 1.4, undefined],
  ['Signature3', { width: 400, height: 250 }, 32, -15],
  ['Signature8', { width: 200, height: 100 }, 32 * 1.4, undefined],
])('makes room for %s', (signatureType, box, size, turn) => {
  expect(layOutSignature({ signatureType, viewbox, text: 'Li Bai' })).toMatchObject({ box, texts: [{ size, turn }] });
});

it.each([
  ['Signature', 1],
  ['Signatures', 0.9],
  ['Signature Signature', 9 / 19],
  ['李白', 1],
  ['床前明月光疑', 9 / 12],
  ['', 1],
])('writes "%s" at %d of its size', (text, part) => {
  const [words] = layOutSignature({ signatureType: 'Signature7', viewbox, text, fontSize: 30 }).texts;
  expect(words.size).toBeCloseTo(30 * part);
});
