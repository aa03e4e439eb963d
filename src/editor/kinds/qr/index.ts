import type { Kind } from '../../component';
import { QrComponent } from './QrComponent';
import type { QrRecord } from './record';

export const qr: Kind<QrRecord> = { Component: QrComponent };
