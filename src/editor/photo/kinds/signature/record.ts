import { suppliedFont } from '@/templates/elements/fonts';

import type { ComponentRecord } from '../../../component';
import type { ImageRecord } from '../image/record';

/** A name in handwritten English lettering over the element's picture. */
export interface SignatureRecord extends ComponentRecord {
  type: 'signature';
  /** The layout, a key of `SignatureLayouts`. */
  signatureType?: string;
}

/** Creates a signature. The element's name determines the layout. The font size is in units of the `viewbox`. */
export const createSignature = (name: string, { data, ...picture }: ImageRecord): SignatureRecord => ({
  ...picture,
  name,
  type: 'signature',
  signatureType: name.replace('英文签名', 'Signature'),
  data: { ...data, text: 'Signature', font: suppliedFont(131) },
  style: { ...picture.style, color: '#fff', fontSize: 32 },
});
