import type { OwnPicture } from '@/models/records';

import type { ComponentRecord } from '../../component';

/** A code for phones' cameras, with a line above it and one below. */
export interface QrRecord extends ComponentRecord {
  type: 'qr';
  /** The code's picture. */
  uri: string;
  data: ComponentRecord['data'] & {
    /** Below it. */
    subject?: string;
    /** Above it. */
    description?: string;
  };
}

export const createQr = ({ url, subject = '', description = '' }: OwnPicture): QrRecord => ({
  id: `qr-${Date.now()}`,
  name: subject || 'qr',
  type: 'qr',
  data: { subject, description },
  uri: url,
  rotate: 0,
  viewbox: { width: 200, height: 200 },
  style: { width: 200, height: 200 },
  textStyle: { fontSize: 14, color: '#fff' },
  containerStyle: {},
});
