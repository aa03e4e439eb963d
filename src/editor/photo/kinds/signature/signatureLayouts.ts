/** Where a signature stands over or beside its picture. Lengths are units of the picture's view box. */
import { charactersOf } from '@/services/characters';

import type { Size } from '../../../component';
import type { PlacedText } from '../PlacedTexts';
import type { SignatureRecord } from './record';

interface Layout {
  /** The middle of the letters, from the component's corner. */
  place: [x: number, y: number];
  /** Of the letters, times the record's font size. */
  factor: number;
  turn?: number;
  /** How many times as large as the picture the component is. The picture lies at its foot, in the middle. */
  room?: [across: number, down: number];
}

const SignatureLayouts: Record<string, Layout> = {
  Signature1: { place: [101, 55], factor: 1.4 },
  Signature2: { place: [100, 48], factor: 0.95, turn: -10, room: [1, 2.5] },
  Signature3: { place: [100, 44], factor: 1, turn: -15, room: [2, 2.5] },
  Signature4: { place: [120, 65], factor: 0.85, room: [1.5, 1] },
  Signature5: { place: [80, 14], factor: 0.75 },
  Signature6: { place: [100, 40], factor: 0.9 },
  Signature7: { place: [100, 75], factor: 1, room: [1, 2.5] },
  Signature10: { place: [90, 47], factor: 0.8, room: [1.5, 1] },
  Signature11: { place: [100, 46], factor: 1 },
};

/** Longer names are written smaller. A Chinese character is as wide as two letters. */
const fullSize = 9;
const widthOf = (text: string) => charactersOf(text).reduce((width, one) => width + (one > '\u2e7f' ? 2 : 1), 0);

const layoutOf = (signatureType = '') => SignatureLayouts[signatureType] ?? SignatureLayouts.Signature1;

/** The picture's size in a component of this width. */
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
  const words: PlacedText = { text, x: place[0], y: place[1], size, turn };
  return { box, texts: [words] };
}

/** A new one takes this size. Its letters grow with its box. */
export const fitSignature = (record: SignatureRecord, size: Size): SignatureRecord => ({
  ...record,
  style: { ...record.style, ...pictureIn(size, record.signatureType) },
});
