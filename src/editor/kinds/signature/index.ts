import type { ComponentRecord, Kind } from '../../component';

export interface SignatureRecord extends ComponentRecord {
  type: 'signature';
  signatureType?: string;
}

export const signature: Kind<SignatureRecord> = {
  // Its letters grow with its box.
  fit: (record, size) => ({ ...record, style: { ...record.style, ...size } }),
};
