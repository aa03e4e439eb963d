import type { Kind } from '../../component';
import type { WatermarkRecord } from './record';
import { WatermarkComponent } from './WatermarkComponent';

export const watermark: Kind<WatermarkRecord> = { Component: WatermarkComponent };
