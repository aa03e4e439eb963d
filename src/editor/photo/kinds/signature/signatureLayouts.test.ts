import { layOutSignature } from './signatureLayouts';

const viewbox = { width: 200, height: 100 };

it.each([
  ['Signature1', { width: 200, height: 100 }, 32 * 1.4, undefined],
  ['Signature3', { width: 400, height: 250 }, 32, -15],
  ['Signature8', { width: 200, height: 100 }, 32 * 1.4, undefined],
])('calculates the size of %s', (signatureType, box, size, turn) => {
  expect(layOutSignature({ signatureType, viewbox, text: 'Li Bai' })).toMatchObject({ box, texts: [{ size, turn }] });
});

it.each([
  ['over its picture', 'Signature1', [200, 80]],
  ['over the picture and the space above it', 'Signature7', [200, 200]],
  ['below the centre of a picture with space at its sides', 'Signature4', [300, 95]],
])("places the name %s, independently of the picture's proportions", (_, signatureType, place) => {
  const [{ x, y }] = layOutSignature({ signatureType, viewbox: { width: 400, height: 160 }, text: 'Li Bai' }).texts;
  expect([x, y]).toEqual(place);
});

it.each([
  ['Signature', 1],
  ['Signatures', 0.9],
  ['Signature Signature', 9 / 19],
  ['李白', 1],
  ['床前明月光疑', 9 / 12],
  ['', 1],
])('scales the name "%s" by %d', (text, part) => {
  const [words] = layOutSignature({ signatureType: 'Signature7', viewbox, text, fontSize: 30 }).texts;
  expect(words.size).toBeCloseTo(30 * part);
});
