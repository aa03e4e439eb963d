import type { Kind } from '../../component';
import type { SignatureRecord } from './record';
import { SignatureComponent } from './SignatureComponent';
import { pictureIn } from './signatureLayouts';

export const signature: Kind<SignatureRecord> = {
  Component: SignatureComponent,
  // Its letters grow with its box.
  fit: (record, size) => ({ ...record, style: { ...record.style, ...pictureIn(size, record.signatureType) } }),
};
