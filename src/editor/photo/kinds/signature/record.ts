import { suppliedFont } from '@/templates/elements/fonts';

import type { ComponentRecord } from '../../../component';
import type { ImageRecord } from '../image/record';

/** A name written over the element's picture. */
export interface SignatureRecord extends ComponentRecord {
  type: 'signature';
  /** A key of the layouts. */
  signatureType?: string;
}

/** As the element of that name shows it. Its letters are measured in units of the view box. */
export const createSignature = (name: string, { data, ...picture }: ImageRecord): SignatureRecord => ({
  ...picture,
  name,
  type: 'signature',
  signatureType: name.replace('英文签名', 'Signature'),
  data: { ...data, text: 'Signature', font: suppliedFont(131) },
  style: { ...picture.style, color: '#fff', fontSize: 32 },
});
