import type { Kind } from '../../component';
import type { YinzhangRecord } from './record';
import { SealComponent } from './SealComponent';

export const yinzhang: Kind<YinzhangRecord> = {
  Component: SealComponent,
  fit: (record, size) => ({ ...record, containerStyle: { ...record.containerStyle, ...size } }),
};
