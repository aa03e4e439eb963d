/**
 * The layouts of signatures: where the name is placed over or beside its picture. Lengths are in units of the picture's
 * `viewbox`.
 */
import { charactersOf } from '@/services/characters';

import type { Size } from '../../../component';
import type { PlacedText } from '../PlacedTexts';
import type { SignatureRecord } from './record';

interface Layout {
  /** The centre of the name, relative to the component's top left corner. `size` is the font size. */
  place: (box: Size, size: number) => [x: number, y: number];
  /** The factor by which the record's font size is multiplied in this layout. */
  factor: number;
  turn?: number;
  /** The size of the component as a multiple of the picture's size. The picture is centred at the bottom. */
  room?: [across: number, down: number];
}

const inMiddle: Layout['place'] = ({ width, height }) => [width / 2, height / 2];
/** Places the name above the picture. */
const atHead: Layout['place'] = ({ width }, size) => [width / 2, 1.5 * size];

const SignatureLayouts: Record<string, Layout> = {
  Signature1: { place: inMiddle, factor: 1.4 },
  Signature2: { place: atHead, factor: 0.95, turn: -10, room: [1, 2.5] },
  Signature3: { place: atHead, factor: 1, turn: -15, room: [2, 2.5] },
  Signature4: { place: ({ width, height }) => [width / 2, height / 2 + 15], factor: 0.85, room: [1.5, 1] },
  Signature5: { place: ({ width }, size) => [width / 2, 0.6 * size], factor: 0.75 },
  Signature6: { place: inMiddle, factor: 0.9 },
  Signature7: { place: inMiddle, factor: 1, room: [1, 2.5] },
  Signature10: { place: inMiddle, factor: 0.8, room: [1.5, 1] },
  Signature11: { place: inMiddle, factor: 1 },
};

/**
 * The length up to which a name is written at full size. Longer names are smaller. A Chinese character counts as two
 * letters.
 */
const fullSize = 9;
const widthOf = (text: string) => charactersOf(text).reduce((width, one) => width + (one > '\u2e7f' ? 2 : 1), 0);

const layoutOf = (signatureType = '') => SignatureLayouts[signatureType] ?? SignatureLayouts.Signature1;

/** The size of a signature's picture in a component of this size. */
function pictureIn({ width, height }: Size, signatureType?: string): Size {
  const { room: [across] = [1] } = layoutOf(signatureType);
  return { width: width / across, height: height / across };
}

interface Signature {
  signatureType?: string;
  text?: string;
  fontSize?: number;
  viewbox: Size;
}

export function layOutSignature({ signatureType, text = '', fontSize = 32, viewbox }: Signature) {
  const { place, factor, turn, room: [across, down] = [1, 1] } = layoutOf(signatureType);
  const box = { width: across * viewbox.width, height: down * viewbox.height };
  const size = fontSize * factor * Math.min(1, fullSize / Math.max(widthOf(text), 1));
  const [x, y] = place(box, fontSize * factor);
  const words: PlacedText = { text, x, y, size, turn };
  return { box, texts: [words] };
}

/** Gives a new signature its size. The font size is relative to the box, so it doesn't change. */
export const fitSignature = (record: SignatureRecord, size: Size): SignatureRecord => ({
  ...record,
  style: { ...record.style, ...pictureIn(size, record.signatureType) },
});
